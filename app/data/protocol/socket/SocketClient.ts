import { EventContentType, EventType } from "@/foundation"
import { type AppState, onAppStateChange, runAfter } from "@/platform/appState"
import { Socket } from "@/platform/socket"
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

/** How long the connection outlives the moment the client goes out of sight. */
const BACKGROUND_LIFE = 180_000

/** The live operations of the chat. The connection rests while the client stays in the background. */
export class SocketClient extends Socket {
  private closing?: ReturnType<typeof runAfter>
  private readonly appState = onAppStateChange((state) => this.follow(state))

  /** Tells which topic the viewer reads; without one, that they left. */
  switchToTopic(topic?: object, requestId?: string): void {
    const data = topic ? shape(SwitchToTopicServerJSONSchema, topic) : {}
    this.request(EventType.TOPIC_SWITCHED, EventContentType.ACTIVE_TOPIC, data, requestId)
  }

  addTopic(topic: object, requestId?: string): void {
    const data = shape(TopicServerJSONSchema, topic)
    this.request(EventType.TOPIC_CREATED, EventContentType.TOPIC, data, requestId)
  }

  addMessage(message: object, requestId?: string): void {
    const data = shape(MessageServerJSONSchema, message)
    this.request(EventType.MESSAGE_ADDED, EventContentType.MESSAGE, data, requestId)
  }

  updateMessage(message: object, requestId?: string): void {
    const data = shape(MessageServerJSONSchema, message)
    this.request(EventType.MESSAGE_CHANGED, EventContentType.MESSAGE, data, requestId)
  }

  deleteMessages(
    selection: { roomId: string; topicId?: string; messageUuids: string[] },
    requestId?: string,
  ): void {
    this.request(EventType.MESSAGE_REMOVED, EventContentType.MESSAGE, selection, requestId)
  }

  /** Tells that an event has arrived, and whether its message was read. */
  confirmMessage(confirmation: object, requestId?: string): void {
    const data = shape(ConfirmMessageServerJSONSchema, confirmation)
    this.request(EventType.MESSAGE_RECEIVED, EventContentType.CONFIRMATION, data, requestId)
  }

  moveMessages(move: object, requestId?: string): void {
    const data = shape(MessagesMoveServerJSONSchema, move)
    this.request(EventType.MESSAGES_MOVED, EventContentType.MOVED_MESSAGES, data, requestId)
  }

  toggleReaction(reaction: object, requestId?: string): void {
    const data = shape(ToggleReactionServerJSONSchema, reaction)
    this.request(EventType.REACTED, EventContentType.REACTION, data, requestId)
  }

  /** The answer comes as an event. */
  fetchMessagesViews(filter: object, requestId?: string): void {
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

const shape = (schema: Parameters<typeof cast>[0], payload: object) =>
  cast(schema, payload, { dropUndeclared: true })
