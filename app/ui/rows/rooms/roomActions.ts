import { user } from "@/foundation"
import type { SwipeAction } from "../../components/SwipeableRow"
import { swipeButton } from "../swipeButton"
import { texts } from "../texts"

/** The keys of a room's swipe actions. */
export const swipeableAction = { INFO: "INFO", NOTIFICATION: "NOTIFICATION" } as const

type RoomState = { muted?: boolean; isSupportGroup?: boolean }

export const roomActions = ({ muted, isSupportGroup }: RoomState): SwipeAction[] => {
  const info = swipeButton(swipeableAction.INFO, {
    name: "info-filled",
    testID: "info_swipe_button_icon",
    accessibilityLabel: texts.info(),
  })
  // The icon shows the current state, not the result of a press.
  const notification = swipeButton(
    swipeableAction.NOTIFICATION,
    {
      name: muted ? "volume-off-filled" : "volume-on-filled",
      testID: "mute_swipe_button_icon",
      accessibilityLabel: muted ? user.unmute() : user.mute(),
    },
    muted,
  )
  return isSupportGroup ? [notification] : [info, notification]
}
