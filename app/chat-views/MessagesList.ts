import { VerticalListItemAttachment } from "./attachments"
import { swipeableAction, VerticalListItem, VerticalListItemCommon } from "./messages"

/** The rows of messages, beside those that `@/ui/rows` has for rooms, topics and people. */
export const MessagesList = {
  VerticalListItem,
  VerticalListItemCommon,
  VerticalListItemAttachment,
  swipeableAction,
} as const
