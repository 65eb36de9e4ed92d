/*
 * Reads and edits the topics of a room. Edits of an existing topic go through `change`, which
 * finds the room and the topic, demands a permission, checks the name where it matters, writes the
 * fields and hands the event to `changeRoomTopic`. The handlers choose the permission, event and
 * fields, and check their own input first. Deleting is such an edit as well: it sets a state,
 * which restoring sets back.
 */
import { EventType, topicState } from "../../app/foundation/constants/enums.ts"
import { findOwnMessage, findOwnRoom, findRoom, findTopic } from "../actions/find.ts"
import { changeRoomTopic, checkName, createTopic } from "../actions/topics.ts"
import { asId, asText } from "../http/fields.ts"
import { badRequest, notFound } from "../http/refusal.ts"
import { type Call, type Endpoints, forGuests } from "../http/router.ts"
import { changeTopic, demand, lockTopic, pinMessage, restoreTopic } from "../permissions.ts"
import type { Topic } from "../store/records.ts"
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
    // Trimmed first, so a name made of spaces is refused. An empty name must not reach `change`,
    // where it would skip `checkName`.
    const name = asText(call.body.name).trim()
    if (!name) throw badRequest("A topic needs a name")
    return change(call, changeTopic, EventType.TOPIC_CHANGED, { name })
  },

  "DELETE /v1/rooms/:roomId/topics/:topicId": (call) => {
    change(call, changeTopic, EventType.TOPIC_DELETED, { state: topicState.DELETED })
  },

  "POST /v1/rooms/:roomId/topics/:topicId/restore": (call) =>
    change(call, restoreTopic, EventType.TOPIC_RESTORED, { state: topicState.ACTIVE }),

  "POST /v1/rooms/:roomId/topics/:topicId/lock": (call) => {
    change(call, lockTopic, EventType.TOPIC_CHANGED, { isLocked: true })
  },

  "POST /v1/rooms/:roomId/topics/:topicId/unlock": (call) => {
    change(call, lockTopic, EventType.TOPIC_CHANGED, { isLocked: false })
  },

  "POST /v1/rooms/:roomId/topics/:topicId/pin/:uuid": (call) => {
    const { service, account, params } = call
    const { message } = findOwnMessage(service.store, account, params.roomId, params.uuid)
    // The message was looked up by room alone. Without this check, one from another topic could be
    // pinned here.
    if (message.topicId !== asId(params.topicId)) throw notFound("Message")
    change(call, pinMessage, EventType.TOPIC_CHANGED, { pinnedMessage: message.uuid })
  },

  "POST /v1/rooms/:roomId/topics/:topicId/unpin": (call) => {
    change(call, pinMessage, EventType.TOPIC_CHANGED, { pinnedMessage: null })
  },
}

const change = (
  { service, account, params }: Call,
  permission: typeof changeTopic,
  event: EventType,
  changes: Partial<Topic>,
) => {
  const { store } = service
  const room = findOwnRoom(store, account, params.roomId)
  const topic = findTopic(store, room, params.topicId)
  // Has to precede the assignment, so that a refusal leaves the topic untouched.
  demand(permission, { store, account, room, topic })
  // Restoring checks the old name again, because another topic may have taken it in the meantime.
  // Locking, pinning and deleting leave the name alone and skip this.
  if (changes.name || changes.state === topicState.ACTIVE) {
    // The topic itself is left out, or it would be compared with its own name.
    const others = store.topicsOf(room.id).filter((one) => one !== topic)
    checkName(others, changes.name ?? topic.name)
  }
  Object.assign(topic, changes)
  changeRoomTopic(service, room, event, topic)
  return topicFor(account, topic)
}
