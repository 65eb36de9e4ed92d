import { EventContentType, EventType } from "@/foundation"
import { type AppState, onAppStateChange, runAfter } from "@/platform/appState"
import { Socket } from "@/platform/socket"
import type { Message, RecordValues, Topic } from "../database"
import {
  ConfirmMessageServerJSONSchema,
  cast,
  MessageServerJSONSchema,
  MessagesMoveServerJSONSchema,
  MessagesViewsServerJSONSchema,
  SwitchToTopicServerJSONSchema,
  ToggleReactionServerJSONSchema,
  TopicServerJSONSchema,
} from "../schemas"
import type { SocketFrame } from "./SocketFrame"

/** In ms. How long the connection stays open after the client goes to the background. */
const BACKGROUND_LIFE = 180_000

/** Sends the live operations of the chat. The connection is closed while the client is in the background. */
export class SocketClient extends Socket {
  private closing?: ReturnType<typeof runAfter>
  private readonly appState = onAppStateChange((state) => this.follow(state))

  /** Tells the service which topic the viewer is reading, or that they have closed the chat. */
  switchToTopic(topic?: OpenTopic, requestId?: string): void {
    const data = topic ? shape(SwitchToTopicServerJSONSchema, topic) : {}
    this.request(EventType.TOPIC_SWITCHED, EventContentType.ACTIVE_TOPIC, data, requestId)
  }

  addTopic(topic: RecordValues<Topic> & { authorId?: string | null }, requestId?: string): void {
    const data = shape(TopicServerJSONSchema, topic)
    this.request(EventType.TOPIC_CREATED, EventContentType.TOPIC, data, requestId)
  }

  addMessage(message: RecordValues<Message>, requestId?: string): void {
    const data = shape(MessageServerJSONSchema, message)
    this.request(EventType.MESSAGE_ADDED, EventContentType.MESSAGE, data, requestId)
  }

  updateMessage(message: RecordValues<Message>, requestId?: string): void {
    const data = shape(MessageServerJSONSchema, message)
    this.request(EventType.MESSAGE_CHANGED, EventContentType.MESSAGE, data, requestId)
  }

  deleteMessages(
    selection: { roomId: string; topicId?: string; messageUuids: string[] },
    requestId?: string,
  ): void {
    this.request(EventType.MESSAGE_REMOVED, EventContentType.MESSAGE, selection, requestId)
  }

  /** Tells the service that an event has arrived, and whether the viewer has read its message. */
  confirmMessage(confirmation: Confirmation, requestId?: string): void {
    const data = shape(ConfirmMessageServerJSONSchema, confirmation)
    this.request(EventType.MESSAGE_RECEIVED, EventContentType.CONFIRMATION, data, requestId)
  }

  moveMessages(move: Move, requestId?: string): void {
    const data = shape(MessagesMoveServerJSONSchema, move)
    this.request(EventType.MESSAGES_MOVED, EventContentType.MOVED_MESSAGES, data, requestId)
  }

  toggleReaction(reaction: Reaction, requestId?: string): void {
    const data = shape(ToggleReactionServerJSONSchema, reaction)
    this.request(EventType.REACTED, EventContentType.REACTION, data, requestId)
  }

  /** The service answers with an event. */
  fetchMessagesViews(filter: ViewsFilter, requestId?: string): void {
    const data = shape(MessagesViewsServerJSONSchema, filter)
    const event = EventType.MESSAGES_VIEWS_REQUESTED
    this.request(event, EventContentType.MESSAGES_VIEWS_FILTER, data, requestId)
  }

  destroyClient(): void {
    this.appState.remove()
    this.closing?.cancel()
    this.destroy()
  }

  private request(
    event: EventType,
    contentType: EventContentType,
    data: unknown,
    requestId?: string,
  ): void {
    const frame: SocketFrame = { event, contentType, requestId, data }
    this.send(frame)
  }

  private follow(state: AppState): void {
    this.closing?.cancel()
    if (state === "active") this.open()
    else this.closing = runAfter(BACKGROUND_LIFE, () => this.close())
  }
}

type OpenTopic = {
  roomId: string
  /** Absent for the views over the whole room. */
  topicId?: string
  /** Until when the reactions and payments of the topic are known. */
  synced?: Date | null
  /** The last message that the viewer has read. */
  lastMessage?: Pick<Message, "uuid">
}
type Confirmation = {
  sourceEvent: EventType
  /** Id of the room or invitation, or uuid of the message that the event was about. */
  sourceId: string
  read?: boolean
  roomId?: string
  topicId?: string | null
}
type Move = { roomId: string; oldTopicId: string; newTopicId: string; messageUuids: string[] }
type Reaction = { roomId: string; topicId: string; uuid: string; content: string }
type ViewsFilter = { roomId: string; uuid?: string | null; limit?: number }

const shape = (schema: Parameters<typeof cast>[0], payload: object) =>
  cast(schema, payload, { dropUndeclared: true })
