import { MessageState, MessageType, notification } from "@/foundation"
import { UtilityTextParser } from "@/ui"
import { describeLastMessage } from "@/ui/rows"
import type { VerticalListItemProps } from "../VerticalListItemProps"

type TextValues = Pick<VerticalListItemProps, "type" | "content"> & {
  product?: { description?: string | null } | null
  creatorName?: string
}

export const textOf = ({ type, content, product, creatorName = "" }: TextValues): string => {
  if (type === MessageType.INVITATION && content?.name)
    return notification.inviteToOpenRoom({ userName: creatorName, roomName: content.name })
  return content?.message ?? product?.description ?? ""
}

/** The name of a message for screen readers: its author and text, or else what it contains. */
export const nameMessage = (message: TextValues & Pick<VerticalListItemProps, "state">): string => {
  const text = textOf(message) || message.content?.preview
  if (!text || message.state === MessageState.REMOVED) return describeLastMessage(message)
  return `${message.creatorName}: ${UtilityTextParser.decode([], [], text)}`
}
