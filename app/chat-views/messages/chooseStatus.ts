/*
 * Picks the status icon of a message and the words that screen readers use for it. Views that the
 * viewer may see win over the delivery status, and on a message of somebody else they are the only
 * reason for an icon. The icon's name links the two steps, as the words are looked up by it.
 */
import { controls, MessageState } from "@/foundation"
import type { IconProps } from "@/ui"
import type { VerticalListItemProps } from "../VerticalListItemProps"
import { texts } from "./texts"

/** Chooses the status icon: an eye if the message has been seen, otherwise its delivery status. */
export const chooseStatus = ({
  message: { creatorId },
  state,
  views,
  viewerId,
  allowedToSeeViewsCounter,
}: StatusValues): Status | undefined => {
  const isSeen = views > 0 && allowedToSeeViewsCounter
  if (creatorId !== viewerId && !isSeen) return undefined
  // PROGRESS has no entry for removed or moved messages, so even with 3 views they end up without
  // an icon.
  const isGone = state === MessageState.REMOVED || state === MessageState.MOVED
  return isSeen && !isGone ? { name: "eye-filled", size: 14 } : state ? PROGRESS[state] : undefined
}

/** Returns what the icon means, for screen readers. */
export const nameStatus = ({ name }: Status): string | undefined => STATUS_NAMES[name]?.()

type StatusValues = Pick<
  VerticalListItemProps,
  "state" | "views" | "viewerId" | "allowedToSeeViewsCounter"
> & { message: { creatorId: string } }

type Status = Required<Pick<IconProps, "name" | "size">>

const STATUS_NAMES: { [Name in IconProps["name"]]?: () => string } = {
  "clock-bold": controls.sending,
  "check-bold": controls.sent,
  "check-double-bold": controls.delivered,
  "eye-filled": texts.viewers,
}

const DELIVERED: Status = { name: "check-double-bold", size: 15 }

const PROGRESS: { [State in MessageState]?: Status } = {
  SENDING: { name: "clock-bold", size: 14 },
  PROCESSING: { name: "check-bold", size: 11 },
  NEW: DELIVERED,
  EDITED: DELIVERED,
}
