/*
 * Connects the events of client frames with the actions that carry them out. `receive` in
 * `accept.ts` picks the handler by event and passes the sender and the fields, whose values are
 * still unchecked. The handlers take the acting account from the connection, not from the frame.
 * They stay thin: they pick fields and leave the work to the actions.
 */
import { EventContentType, EventType } from "../../app/foundation/constants/enums.ts"
import { findMessage, findOwnRoom } from "../actions/find.ts"
import { addMessage, changeMessage, moveMessages, removeMessages } from "../actions/messages.ts"
import { toggleReaction } from "../actions/reactions.ts"
import { countViews, markRead, openTopic } from "../actions/reading.ts"
import type { Sender } from "../actions/tell.ts"
import { createTopic } from "../actions/topics.ts"
import { asTexts, type Fields } from "../http/fields.ts"
import type { Service } from "../service.ts"

/**
 * Handlers must finish synchronously. `receive` doesn't await them, so the rejection of an async
 * handler would miss its `catch` and the client would get no error.
 */
type FrameHandler = (service: Service, sender: Sender, data: Fields) => void

/** Handlers of the clients' frames, by event. Like endpoints, they throw a `Refusal`. */
export const FRAMES: Partial<Record<string, FrameHandler>> = {
  [EventType.TOPIC_SWITCHED]: (service, sender, data) => {
    // A frame without a room is ignored and not answered with an error.
    if (data.roomId) openTopic(service, sender, data)
  },

  [EventType.TOPIC_CREATED]: (service, { connection }, data) => {
    createTopic(service, connection.account, data)
  },

  [EventType.MESSAGE_ADDED]: (service, sender, data) => {
    // The sender is passed besides the account, which gives the action the connection and request
    // id of this frame.
    addMessage(service, sender.connection.account, data, sender)
  },

  [EventType.MESSAGE_CHANGED]: (service, { connection }, data) => {
    changeMessage(service, connection.account, data)
  },

  [EventType.MESSAGE_REMOVED]: (service, { connection }, data) =>
    removeMessages(service, connection.account, data.roomId, asTexts(data.messageUuids)),

  [EventType.MESSAGES_MOVED]: (service, { connection }, data) =>
    moveMessages(
      service,
      connection.account,
      data.roomId,
      data.newTopicId,
      asTexts(data.messageUuids),
    ),

  /** Clients also confirm events without a room, such as invitations. These change nothing. */
  [EventType.MESSAGE_RECEIVED]: (service, sender, data) => {
    // The names are spelled as in the frames. With another spelling here, each confirmation would
    // return at this line and nothing would be marked as read.
    if (!data.isRead || !data.reedRoomId) return
    const room = findOwnRoom(service.store, sender.connection.account, data.reedRoomId)
    const message = findMessage(service.store, room, data.sourceId)
    markRead(service, sender, room, data.reedTopicId, message)
  },

  [EventType.REACTED]: (service, { connection }, data) =>
    toggleReaction(service, connection.account, data.roomId, data.uuid, data.content),

  /** The topic id is only part of the request id: "<room id>|<topic id>". */
  [EventType.MESSAGES_VIEWS_REQUESTED]: (service, { connection, requestId }, data) =>
    service.connections.send(connection, {
      event: EventType.MESSAGES_VIEWS_RESPONSE,
      contentType: EventContentType.MESSAGES_VIEWS,
      requestId,
      data: countViews(service, connection.account, requestId?.split("|")[1], data),
    }),
}
