import type { HttpClient, Room, SocketFrame, Topic, User } from "@/data/protocol"

/** Where messages are looked for. Without a topic, or with a service topic, in the whole room. */
export type MessageScope = { roomId?: string | null; topicId?: string | null }

/** A message as the service brings it. */
export type ReceivedMessage = Awaited<ReturnType<HttpClient["getMessageById"]>>["data"]

export type HistoryRequest = MessageScope & {
  /** Only what changed since then. */
  modified?: string | Date | null
  /** The comments of one message, which the history of the room lacks. */
  isCommentSync?: boolean
}

/** A frame without its data. */
export type FrameHead = Omit<SocketFrame, "data">

/** What a notification reads of its message. */
type NotedMessage = Pick<ReceivedMessage, "type" | "paymentRule" | "mentions" | "content">

export type MessageNotice = {
  room?: Pick<Room, "id" | "type" | "name">
  topic?: Pick<Topic, "id" | "name">
  /** The person whom the notice is about. */
  member?: Pick<User, "avatar" | "visibleAs">
  payload: FrameHead & { data: NotedMessage }
}

/** What was paid for a message, as the service counts it. */
export type PaymentStatistic = {
  messageUuid: string
  totalAmount?: number
  totalUsd?: number
  totalMbtc?: number
  totalElements?: number
  myUsdAmount?: number
  myMbtcAmount?: number
  donatedAmount?: number
  isDonated?: boolean
  isGotGift?: boolean
}
