import { EventType, topicState } from "../../app/foundation/constants/enums.ts"
import { findManagedRoom, findMessage, findRoom, findTopic } from "../actions/find.ts"
import { changeRoomTopic, createTopic } from "../actions/topics.ts"
import { asText } from "../http/fields.ts"
import { badRequest, forbidden } from "../http/refusal.ts"
import { type Call, type Endpoints, forGuests } from "../http/router.ts"
import type { Topic } from "../store/records.ts"
import { isManager } from "../store/rights.ts"
import { topicFor } from "../store/wire.ts"

export const topics: Endpoints = {
  "GET /v1/rooms/:roomId/topics": forGuests(({ service: { store }, account, params }) =>
    store
      .topicsOf(findRoom(store, account, params.roomId).id)
      .map((topic) => topicFor(account, topic)),
  ),

  "POST /v1/rooms/:roomId/topics": ({ service, account, params, body }) =>
    topicFor(account, createTopic(service, account, { ...body, roomId: params.roomId })),

  "GET /v1/rooms/:roomId/topics/:topicId": forGuests(({ service: { store }, account, params }) =>
    topicFor(account, findTopic(store, findRoom(store, account, params.roomId), params.topicId)),
  ),

  "PATCH /v1/rooms/:roomId/topics/:topicId": (call) => {
    const name = asText(call.body.name).trim()
    if (!name) throw badRequest("A topic needs a name")
    return change(call, EventType.TOPIC_CHANGED, { name })
  },

  "DELETE /v1/rooms/:roomId/topics/:topicId": (call) => {
    change(call, EventType.TOPIC_DELETED, { state: topicState.DELETED })
  },

  "POST /v1/rooms/:roomId/topics/:topicId/restore": (call) =>
    change(call, EventType.TOPIC_RESTORED, { state: topicState.ACTIVE }),

  "POST /v1/rooms/:roomId/topics/:topicId/lock": (call) => {
    managed(call)
    change(call, EventType.TOPIC_CHANGED, { isLocked: true })
  },

  "POST /v1/rooms/:roomId/topics/:topicId/unlock": (call) => {
    managed(call)
    change(call, EventType.TOPIC_CHANGED, { isLocked: false })
  },

  "POST /v1/rooms/:roomId/topics/:topicId/pin/:uuid": (call) => {
    const { uuid } = findMessage(call.service.store, managed(call), call.params.uuid)
    change(call, EventType.TOPIC_CHANGED, { pinnedMessage: uuid })
  },

  "POST /v1/rooms/:roomId/topics/:topicId/unpin": (call) => {
    managed(call)
    change(call, EventType.TOPIC_CHANGED, { pinnedMessage: null })
  },
}

const managed = ({ service, account, params }: Call) =>
  findManagedRoom(service.store, account, params.roomId)

/** Name and existence of a topic are also in the hands of whoever created it. */
const change = ({ service, account, params }: Call, event: EventType, changes: Partial<Topic>) => {
  const room = findRoom(service.store, account, params.roomId)
  const topic = findTopic(service.store, room, params.topicId)
  if (!isManager(room, account) && topic.creatorId !== account.id)
    throw forbidden("Only administrators or the topic's creator may do this")
  Object.assign(topic, changes)
  changeRoomTopic(service, room, event, topic)
  return topicFor(account, topic)
}
