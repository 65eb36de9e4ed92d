import { VerticalListItemAttachment } from "./attachments"
import { swipeableAction, VerticalListItem, VerticalListItemCommon } from "./messages"

/** The rows for messages. Rows for rooms, topics and users are in `app/ui/rows/`. */
export const MessagesList = {
  VerticalListItem,
  VerticalListItemCommon,
  VerticalListItemAttachment,
  swipeableAction,
} as const
