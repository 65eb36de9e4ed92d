import type { Message } from "@/data/protocol"

/** Chooses the message for the row of a room: the draft, or else the latest message. */
export const chooseShownMessage = <Shown extends Pick<Message, "created" | "isComment">>({
  draft,
  lastMessage,
  lastUserMessage,
}: {
  draft?: Shown | null
  /** The latest message of any kind, including comments and notifications. */
  lastMessage?: Shown | null
  /** The latest message that a user wrote. */
  lastUserMessage?: Shown | null
}): Shown | undefined => {
  if (draft) return draft
  if (!lastMessage || !lastUserMessage) return lastUserMessage ?? lastMessage ?? undefined
  const isNews = !lastMessage.isComment && lastMessage.created > lastUserMessage.created
  return isNews ? lastMessage : lastUserMessage
}
