import type { FrameHead, HttpClient, Room, Topic, User } from "@/data/protocol"

/** A topic. Without a topic, or with a service topic, the whole room. */
export type MessageScope = { roomId?: string | null; topicId?: string | null }

/** A message received from the service, cast by its schema. */
export type ReceivedMessage = Awaited<ReturnType<HttpClient["getMessageById"]>>["data"]

export type HistoryRequest = MessageScope & {
  /** Fetch the comments of one message. The history of the room doesn't contain them. */
  isCommentSync?: boolean
  /** No chat waits for the messages. */
  isInBackground?: boolean
}

export type MessageNotice = {
  room?: Pick<Room, "id" | "type" | "name">
  topic?: Pick<Topic, "id" | "name">
  /** The author, or the user whom the message is about. */
  member?: Pick<User, "avatar" | "visibleAs">
  payload: FrameHead & { data: ReceivedMessage }
}
