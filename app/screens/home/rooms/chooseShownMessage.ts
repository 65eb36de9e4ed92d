import type { Message } from "@/data/protocol"

/** What the row of a room shows of it: what waits to be sent, else what was said last. */
export const chooseShownMessage = <Shown extends Pick<Message, "created" | "isComment">>({
  draft,
  lastMessage,
  lastUserMessage,
}: {
  draft?: Shown | null
  /** The newest of any kind, comments and notices among them. */
  lastMessage?: Shown | null
  /** The newest that people wrote. */
  lastUserMessage?: Shown | null
}): Shown | undefined => {
  if (draft) return draft
  if (!lastMessage || !lastUserMessage) return lastUserMessage ?? lastMessage ?? undefined
  const isNews = !lastMessage.isComment && lastMessage.created > lastUserMessage.created
  return isNews ? lastMessage : lastUserMessage
}
