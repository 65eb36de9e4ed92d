/*
 * Builds the swipe actions of a user's row. The result has one action for the viewer and three for
 * anyone else, still without press handlers.
 */
import { common, user } from "@/foundation"
import type { SwipeAction } from "../../components/SwipeableRow"
import { swipeButton } from "../swipeButton"
import { texts } from "../texts"

/** The keys of a user's swipe actions. */
export const swipeableAction = {
  INFO: "INFO",
  NOTIFICATION: "NOTIFICATION",
  MESSAGE: "MESSAGE",
} as const

type Person = { muted?: boolean; isViewer?: boolean }
/**
 * A list may report keys of its own, but must then name all three.
 */
type Keys = Record<keyof typeof swipeableAction, string>

/** The viewer can't mute or message themselves. */
export const userActions = (
  { muted, isViewer }: Person,
  keys: Keys = swipeableAction,
): SwipeAction[] => {
  const info = swipeButton(keys.INFO, {
    name: "info-filled",
    accessibilityLabel: texts.info(),
  })
  if (isViewer) return [info]
  // The icon shows the current state and the label the result of a press: a muted user has the
  // crossed-out speaker, labelled for unmuting.
  const notification = swipeButton(
    keys.NOTIFICATION,
    {
      name: muted ? "volume-off-filled" : "volume-on-filled",
      accessibilityLabel: muted ? user.unmute() : user.mute(),
    },
    muted,
  )
  const message = swipeButton(keys.MESSAGE, {
    name: "chat-filled",
    accessibilityLabel: common.message(),
  })
  return [info, notification, message]
}
