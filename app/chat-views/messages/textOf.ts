/*
 * Picks the one string that stands for a message: an invitation sentence for an INVITATION whose
 * content has a name, else the message, the product's description or an empty string.
 */
import { MessageType, notification } from "@/foundation"
import type { VerticalListItemProps } from "../VerticalListItemProps"

type TextValues = Pick<VerticalListItemProps, "type" | "content"> & {
  product?: { description?: string | null } | null
  creatorName?: string
}

export const textOf = ({ type, content, product, creatorName = "" }: TextValues): string => {
  if (type === MessageType.INVITATION && content?.name)
    return notification.inviteToOpenRoom({ userName: creatorName, roomName: content.name })
  // An empty message stays empty, because ?? moves on to the description for null and undefined
  // alone.
  return content?.message ?? product?.description ?? ""
}
