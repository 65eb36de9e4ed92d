import type {
  CommentsCount,
  FeedPost,
  HttpClient,
  HttpPromise,
  Message,
  MessageStatistic,
  MessageSuggest,
  RecordValues,
  Room,
  SocketFrame,
  Topic,
  User,
} from "@/data/protocol"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { OutgoingMessage } from "../session/SendingMethods"

/** Where messages are looked for. Without a topic, or with a service topic, in the whole room. */
export type MessageScope = { roomId?: string | null; topicId?: string | null }

/** A message as the service's replies bring it. */
export type ReceivedMessage = Awaited<ReturnType<HttpClient["getMessageById"]>>["data"]

type ReceivedCount = { uuid: string; roomId: string; count: number }

export type HistoryRequest = MessageScope & {
  /** Only what changed since then. */
  modified?: string | Date
  isCommentSync?: boolean
}

/** A frame without its data. */
export type FrameHead = Omit<SocketFrame, "data">

export type MessageNotice = {
  room?: Room
  topic?: Topic
  /** The person whom the notice is about. */
  member?: User
  payload: FrameHead & { data: RecordValues<Message> }
}

/** A message's payments, as the service counts them. */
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

/** All that happens to messages. */
export class MessagesMethods {
  // What is stored

  /** The visible history, newest first. The request brings what changed since the last one. */
  getMessages(
    this: Api,
    _scope: MessageScope & { synced?: string | Date; isCommentsSync?: boolean },
  ): readonly [messages?: Results<Message>, fetch?: () => Promise<unknown>] {
    throw new Error("not built")
  }

  searchMessages(
    this: Api,
    _search: { searchValue: string; roomId?: string },
  ): readonly [messages?: Results<Message>] {
    throw new Error("not built")
  }

  /** The newest that people wrote, comments apart. */
  getLastUserMessages(
    this: Api,
    _scope: MessageScope & { count?: number; onlyRead?: boolean },
  ): readonly [messages?: Results<Message>] {
    throw new Error("not built")
  }

  getUnreadMessages(this: Api, _scope: MessageScope): readonly [messages?: Results<Message>] {
    throw new Error("not built")
  }

  hasUnreadMessages(this: Api, _roomIds: readonly string[]): readonly [messages: Results<Message>] {
    throw new Error("not built")
  }

  /** Counts those of unfollowed and deleted topics too. */
  getUnreadMessagesV2(this: Api, _scope: MessageScope): number {
    throw new Error("not built")
  }

  /** Those that were sent, oldest first. */
  getMessagesByIds(
    this: Api,
    _: { ids: readonly string[] },
  ): readonly [messages: Results<Message>] {
    throw new Error("not built")
  }

  getAllMessagesByIds(
    this: Api,
    _: { ids: readonly string[] },
  ): readonly [messages: Results<Message>] {
    throw new Error("not built")
  }

  getNotSentMessagesByIds(
    this: Api,
    _: { ids: readonly string[] },
  ): readonly [messages: Results<Message>] {
    throw new Error("not built")
  }

  getDraftMessages(this: Api, _: { roomId?: string }): readonly [messages?: Results<Message>] {
    throw new Error("not built")
  }

  getMessage(this: Api, _: { id?: string | null }): readonly [message?: Message] {
    throw new Error("not built")
  }

  getCommentsCountPerMessage(this: Api, _uuid?: string | null): readonly [count?: CommentsCount] {
    throw new Error("not built")
  }

  getCommentsCount(
    this: Api,
    _: { roomId?: string; shouldSync?: boolean },
  ): readonly [counts?: Results<CommentsCount>, fetch?: () => HttpPromise<unknown>] {
    throw new Error("not built")
  }

  getMessageStatistic(
    this: Api,
    _: { uuid?: string | null },
  ): readonly [statistic?: MessageStatistic] {
    throw new Error("not built")
  }

  /** Replies that the medical edition proposes. */
  getSuggestedMessage(this: Api): readonly [suggestions: Results<MessageSuggest>] {
    throw new Error("not built")
  }

  /** Leaves out the topics that the viewer doesn't follow or that are deleted. */
  appendInactiveTopicFilter(this: Api, _: { roomId?: string; query: string }): string {
    throw new Error("not built")
  }

  // What the service knows

  getMessageFromServer(
    this: Api,
    _: MessageScope & { uuid?: string | null },
  ): readonly [message?: Message, fetch?: () => HttpPromise<ReceivedMessage>] {
    throw new Error("not built")
  }

  syncMessage(
    this: Api,
    _: MessageScope & { uuid?: string | null },
  ): HttpPromise<ReceivedMessage> | Promise<void> {
    throw new Error("not built")
  }

  /** Brings a room's or a topic's history up to date. */
  syncMessages(
    this: Api,
    _request: HistoryRequest,
  ): HttpPromise<ReceivedMessage[]> | Promise<void> {
    throw new Error("not built")
  }

  /** Stores messages that the service sent. The list is reversed. */
  processSyncedMessages(
    this: Api,
    _messages: ReceivedMessage[],
    _options: { roomId?: string; updateRoomSynced?: boolean; updateTopicsActivity?: boolean },
  ): void {
    throw new Error("not built")
  }

  syncCommentsCount(
    this: Api,
    _: { roomId: string; uuids?: string[] },
  ): HttpPromise<ReceivedCount[] | undefined> {
    throw new Error("not built")
  }

  /** The counts of views come as an event. */
  fetchMessagesViews(this: Api, _filter: MessageScope & { uuid?: string; limit?: number }): void {
    throw new Error("not built")
  }

  /** Ids of those who saw the message. */
  getMessageViewers(
    this: Api,
    _: MessageScope & { messageUUID: string },
  ): ReturnType<HttpClient["getMessageViewers"]> {
    throw new Error("not built")
  }

  /** Tells whoever waits whether the history of the open room is complete. */
  resolveMessagesSync(this: Api, _synced = true): void {
    throw new Error("not built")
  }

  // The feed

  getFeedPosts(
    this: Api,
    _: { force?: boolean } = {},
  ): readonly [
    posts: Results<FeedPost>,
    fetch?: () => Promise<{ data: RecordValues<FeedPost>[] }>,
  ] {
    throw new Error("not built")
  }

  removeOutDatedFeedPosts(this: Api, _: { force?: boolean } = {}): void {
    throw new Error("not built")
  }

  removeAllFeedPosts(this: Api): void {
    throw new Error("not built")
  }

  removeFeedPost(this: Api, _uuid: string): void {
    throw new Error("not built")
  }

  // What the viewer does

  /** Hands a prepared message to the service. Its echo, or an error, ends the sending. */
  addMessage(this: Api, _message: OutgoingMessage): Promise<void> {
    throw new Error("not built")
  }

  logPaidPostEvent(
    this: Api,
    _message: Pick<OutgoingMessage, "id" | "roomId" | "paymentRule">,
  ): void {
    throw new Error("not built")
  }

  /** The stored message changes when the service tells everybody. */
  updateMessage(this: Api, _message: OutgoingMessage & { uuid: string }): Promise<void> {
    throw new Error("not built")
  }

  deleteMessage(this: Api, _: { id: string }): Promise<void> {
    throw new Error("not built")
  }

  /** False when not all of them could be deleted. */
  deleteMessages(this: Api, _: { ids: readonly string[] }): Promise<boolean> {
    throw new Error("not built")
  }

  deleteSuccessMessages(this: Api, _ids: readonly string[]): Promise<boolean> {
    throw new Error("not built")
  }

  deleteNotSentMessages(this: Api, _ids: readonly string[]): boolean {
    throw new Error("not built")
  }

  toggleCommentPerMessage(
    this: Api,
    _message: { id: string; uuid: string; roomId: string; commentsEnabled: boolean },
  ): Promise<void> {
    throw new Error("not built")
  }

  /** The topic that they go to, created by its name if it has no id; null when that fails. */
  moveMessages(
    this: Api,
    _: {
      roomId: string
      topicId?: string
      topicName: string
      oldTopicId: string
      messageIds: readonly string[]
    },
  ): Promise<string | null> {
    throw new Error("not built")
  }

  readAllTopicMessages(
    this: Api,
    _: MessageScope & { messageId?: string; skipSave?: boolean },
  ): { id: string; read: true }[] {
    throw new Error("not built")
  }

  // What the service tells

  updateMessageFromEvent(
    this: Api,
    _message: unknown,
    _frame: FrameHead,
    _isCast = false,
  ): Promise<void> {
    throw new Error("not built")
  }

  updateMessagesFromEvent(this: Api, _removal: unknown, _frame: FrameHead): Promise<void> {
    throw new Error("not built")
  }

  moveMessagesFromEvent(this: Api, _moved: unknown): void {
    throw new Error("not built")
  }

  handleComments(
    this: Api,
    _topic: Topic | undefined,
    _message: RecordValues<Message>,
    _room: Room | undefined,
    _time: string,
  ): Promise<Topic | undefined> {
    throw new Error("not built")
  }

  handleCommentEvent(
    this: Api,
    _topic: Topic | undefined,
    _room: { id?: string },
    _time: string,
    _message: RecordValues<Message>,
  ): void {
    throw new Error("not built")
  }

  updateCommentsCount(
    this: Api,
    _topic: Topic | undefined,
    _message: RecordValues<Message>,
    _roomId: string | undefined,
    _time: string,
  ): void {
    throw new Error("not built")
  }

  updateMessagesViewsFromEvent(this: Api, _views: unknown, _frame: FrameHead): void {
    throw new Error("not built")
  }

  updateMessagePaymentStatisticFromEvent(
    this: Api,
    _statistics: readonly PaymentStatistic[],
  ): Promise<void> {
    throw new Error("not built")
  }

  checkMessageErrorFromEvent(this: Api, _data: unknown, _frame: FrameHead): void {
    throw new Error("not built")
  }

  showMessageNotification(this: Api, _notice: MessageNotice): void {
    throw new Error("not built")
  }

  showVerificationCodeNotification(this: Api, _frame: SocketFrame): void {
    throw new Error("not built")
  }
}
