import { MessageType } from "@/foundation"

/** The content of a message in the format of the older lists. */
export type OlderContent = {
  message?: string | null
  /** An attachment without an address is still uploading. */
  attachments?: readonly { url?: string | null }[] | null
  /** The address of a voice message. */
  url?: string | null
  /** The message that this one quotes or forwards. */
  original?: OlderOriginal | null
} & Place

type OlderOriginal = Place & {
  /** The id of the author. */
  creator?: string | number
  content?: OlderContent | null
}

/** The ids of a room and a topic. */
type Place = { roomId?: string | null; topic?: string | null }

/**
 * Returns the content to show for a forwarded message. It comes from the first original, which may
 * have been forwarded several times. Returns undefined for a reply within the same room or topic.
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

/** Returns the type of the content: a voice message, attachments or a text. */
export const kindOf = (...contents: (OlderContent | null | undefined)[]): MessageType => {
  if (contents.some((content) => content?.url)) return MessageType.VOICE
  const hasMedia = contents.some((content) => content?.attachments?.length)
  return hasMedia ? MessageType.ATTACHMENT : MessageType.TEXT
}
