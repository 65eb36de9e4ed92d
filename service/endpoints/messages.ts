/*
 * Binds the message and reaction routes to the action functions and converts what they return into
 * the reply for the calling account. Reading handlers take just the store, while writing ones pass
 * the whole service on to the actions. A room or message is looked up with the account first, and
 * the found objects, not the raw ids, are used for the rest. Both routes that list who reacted
 * share one reader, which checks the permission before it touches the stored reactions.
 */
import { MessageState, RoomType, TopicType } from "../../app/foundation/constants/enums.ts"
import { findMessage, findOwnMessage, findRoom } from "../actions/find.ts"
import {
  addMessage,
  changeMessage,
  moveMessages,
  removeMessages,
  toggleComments,
} from "../actions/messages.ts"
import { toggleReaction } from "../actions/reactions.ts"
import { messagesOf, viewersOf } from "../actions/reading.ts"
import { asTexts } from "../http/fields.ts"
import { type Call, type Endpoints, forGuests } from "../http/router.ts"
import { demand, seeReaders } from "../permissions.ts"
import { messageFor } from "../store/wire.ts"

/**
 * Values from the path win over the body: `roomId` and `uuid` are spread or set after `body`, so a
 * body naming another room or message can't redirect the write.
 */
export const messages: Endpoints = {
  /** Newest first. With `modified`, all messages changed since then, including removed ones. */
  "GET /v2/rooms/:roomId/messages/history": forGuests(
    ({ service: { store }, account, params, query }) => {
      const room = findRoom(store, account, params.roomId)
      // Times are compared as text. An absent or empty `modified` gives the plain history instead.
      const since = query.get("modified")
      // The comparison includes equal times, so a message changed exactly at `modified` is sent
      // again rather than missed.
      const found = messagesOf(store, room, query.get("topicId")).filter(({ modified, state }) =>
        since ? modified >= since : state !== MessageState.REMOVED && state !== MessageState.MOVED,
      )
      // `reverse` works in place, but on the new array from `map`, so the order of the filtered
      // list stays untouched.
      return { content: found.map((message) => messageFor(store, account, message)).reverse() }
    },
  ),

  "GET /v1/rooms/:roomId/messages/:uuid": forGuests(({ service: { store }, account, params }) => {
    const room = findRoom(store, account, params.roomId)
    return messageFor(store, account, findMessage(store, room, params.uuid))
  }),

  "POST /v1/rooms/:roomId/messages": ({ service, account, params, body }) =>
    messageFor(
      service.store,
      account,
      addMessage(service, account, { ...body, roomId: params.roomId }),
    ),

  "PUT /v1/rooms/:roomId/messages/:uuid": ({ service, account, params, body }) =>
    messageFor(service.store, account, changeMessage(service, account, { ...body, ...params })),

  "DELETE /v2/rooms/:roomId/messages/:topicId/:uuid": ({ service, account, params }) => {
    // The message is looked up before the removal, so an unknown one stops the call here and the
    // reply can still be built from the object afterwards.
    const { message } = findOwnMessage(service.store, account, params.roomId, params.uuid)
    removeMessages(service, account, message.roomId, [message.uuid])
    return messageFor(service.store, account, message)
  },

  "DELETE /v1/rooms/:roomId/messages": ({ service, account, params, body }) =>
    removeMessages(service, account, params.roomId, asTexts(body.messageUuids)),

  "POST /v1/rooms/:roomId/messages/move": ({ service, account, params, body }) =>
    moveMessages(service, account, params.roomId, body.newTopicId, asTexts(body.messageUuids)),

  "POST /v1/rooms/:roomId/messages/:uuid/comments/toggle": ({ service, account, params }) =>
    toggleComments(service, account, params.roomId, params.uuid),

  "POST /v1/comments/count": forGuests(({ service: { store }, account, body }) => {
    const room = findRoom(store, account, body.roomId)
    const requestedUuids = asTexts(body.uuids)
    // A comment topic points at the message it belongs to through `pinnedMessage`. Other topics,
    // and comment topics without such a message, add nothing to the result.
    return store.topicsOf(room.id).flatMap(({ id, type, pinnedMessage: uuid }) => {
      if (type !== TopicType.Comment || !uuid) return []
      // An empty list means no filter: with `uuids` [] each commented message of the room is
      // counted, with ["a"] just "a".
      if (requestedUuids.length > 0 && !requestedUuids.includes(uuid)) return []
      const comments = messagesOf(store, room, id).filter(
        ({ state }) => state !== MessageState.REMOVED && state !== MessageState.MOVED,
      )
      // A topic whose comments were all removed or moved still gives an entry, with a count of 0.
      return [{ uuid, roomId: room.id, count: comments.length }]
    })
  }),

  "GET /v2/rooms/:roomId/messages/:topicId/:uuid/views": ({
    service: { store },
    account,
    params,
  }) => {
    const subject = findOwnMessage(store, account, params.roomId, params.uuid)
    // The permission is judged on the room and message together, so the lookup has to come first.
    demand(seeReaders, subject)
    return viewersOf(store, subject.room, subject.message)
  },

  "POST /v1/feed/rebuild": () => undefined,

  /** The newest posts of the user's channels. */
  "GET /v1/feed": ({ service: { store }, account, query }) => ({
    content: store
      .roomsOf(account.id)
      .filter(({ type }) => type === RoomType.CHANNEL)
      .flatMap((room) => messagesOf(store, room, undefined))
      .filter(({ state }) => state === MessageState.NEW || state === MessageState.EDITED)
      .sort((a, b) => b.created.localeCompare(a.created))
      .slice(0, Math.min(Number(query.get("size") ?? 100), 100))
      .map((message) => messageFor(store, account, message)),
  }),
}

/**
 * JSON would write a Map or a Set as an empty object, so both member lists are copied into plain
 * objects and arrays.
 */
export const reactions: Endpoints = {
  "POST /v1/rooms/:roomId/messages/:uuid/reactions": ({ service, account, params, body }) =>
    toggleReaction(service, account, params.roomId, params.uuid, body.content),

  "GET /v1/rooms/:roomId/messages/:uuid/reactions/members": (call) =>
    Object.fromEntries([...readReactions(call)].map(([content, ids]) => [content, [...ids]])),

  "GET /v1/rooms/:roomId/messages/:uuid/reactions/:reaction/members": (call) => [
    ...(readReactions(call).get(call.params.reaction ?? "") ?? []),
  ],
}

const readReactions = ({ service: { store }, account, params }: Call) => {
  const subject = findOwnMessage(store, account, params.roomId, params.uuid)
  demand(seeReaders, subject)
  // A message nobody has reacted to may have no entry. The empty map lets both callers go on
  // without a check, giving {} or [].
  return store.reactions.get(subject.message.uuid)?.members ?? new Map<string, Set<number>>()
}
