import { MessageType } from "@/foundation"

/** What a message says, in the form of the older lists. */
export type OlderContent = {
  message?: string | null
  /** One without an address is still being uploaded. */
  attachments?: readonly { url?: string | null }[] | null
  /** Of a voice message. */
  url?: string | null
  /** The message that this one quotes or forwards. */
  original?: OlderOriginal | null
} & Place

type OlderOriginal = Place & {
  /** The id of who wrote it. */
  creator?: string | number
  content?: OlderContent | null
}

/** Ids. */
type Place = { roomId?: string | null; topic?: string | null }

/**
 * What a forwarded message shows in place of its own content: that of the first original, which may
 * itself have been forwarded. A message that answers another one in its own room is no forward.
 */
export const findForwarded = (row: {
  content?: OlderContent | null
  roomId?: string
  topicId?: string
}): { content?: OlderContent | null } | undefined => {
  const last = row.content?.original
  const middle = last?.content?.original
  const first = middle?.content?.original
  const places = [middle?.content, last?.content, last]
  const roomId = places.find((place) => place?.roomId)?.roomId
  const topicId = places.find((place) => place?.topic)?.topic
  const original = first ?? middle ?? last
  if (!original || roomId === row.roomId || topicId === row.topicId) return undefined
  return { content: original.content }
}

/** What contents consist of: a voice message, media or a text. */
export const kindOf = (...contents: (OlderContent | null | undefined)[]): MessageType => {
  if (contents.some((content) => content?.url)) return MessageType.VOICE
  const hasMedia = contents.some((content) => content?.attachments?.length)
  return hasMedia ? MessageType.ATTACHMENT : MessageType.TEXT
}
