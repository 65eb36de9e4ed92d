/*
 * Opens topics in a room and passes on what changed. A request takes one of two ways: comments on
 * a message share one thread per pinned message, while a standard topic needs a free name and also
 * leaves a notice in the room. On both ways `newTopic` builds the record, the store keeps it, and
 * `changeRoomTopic` then stamps and announces it. An existing thread is returned without any of
 * this.
 */
import {
  EventType,
  MessageType,
  TopicType,
  topicState,
} from "../../app/foundation/constants/enums.ts"
import { asText, type Fields } from "../http/fields.ts"
import { badRequest } from "../http/refusal.ts"
import { comment, createTopic as createTopicPermission, demand } from "../permissions.ts"
import type { Service } from "../service.ts"
import type { Account, Room, Topic } from "../store/records.ts"
import { now, type Store } from "../store/store.ts"
import { findMessage, findOwnRoom } from "./find.ts"
import { addNotice } from "./notices.ts"
import { tellTopic } from "./tell.ts"

export const createTopic = (service: Service, account: Account, fields: Fields): Topic => {
  const { store } = service
  const room = findOwnRoom(store, account, fields.roomId)
  // Whatever else a client sends as `type` becomes a standard topic, so no other type can be
  // requested here.
  const isThread = fields.type === TopicType.Comment
  const type = isThread ? TopicType.Comment : TopicType.Standard
  const name = asText(fields.name).trim()
  // This comes before the split, so a request for a thread needs a name too, even when the thread
  // already exists.
  if (!name) throw badRequest("A topic needs a name")
  demand(isThread ? comment : createTopicPermission, { store, account, room })
  const topics = store.topicsOf(room.id)

  if (isThread) {
    const { uuid } = findMessage(store, room, fields.pinnedMessage)
    const thread = topics.find((one) => one.type === type && one.pinnedMessage === uuid)
    // Two members may open the comments of a message at the same moment: both get the same thread.
    if (thread) return thread
    const topic = store.addTopic(
      newTopic(store, room, account.id, name, { type, pinnedMessage: uuid }),
    )
    changeRoomTopic(service, room, EventType.TOPIC_CREATED, topic)
    return topic
  }

  // Threads skip this check, because they are found by their pinned message and their names may
  // repeat.
  checkName(topics, name)
  const topic = store.addTopic(newTopic(store, room, account.id, name))
  changeRoomTopic(service, room, EventType.TOPIC_CREATED, topic)
  addNotice(service, room, topic, account.id, MessageType.TOPIC_CREATED, { name })
  return topic
}

/** Deleted topics don't count: most members can't see them. */
export const checkName = (topics: readonly Topic[], name: string): void => {
  // Case doesn't count: "Darkroom" is taken when an active "darkroom" exists. Comment threads
  // don't reserve names.
  const isTaken = topics.some(
    (one) =>
      one.type === TopicType.Standard &&
      one.state === topicState.ACTIVE &&
      one.name.toLowerCase() === name.toLowerCase(),
  )
  if (isTaken) throw badRequest("Topic already exists", "TopicAlreadyExists")
}

export const newTopic = (
  store: Store,
  room: Room,
  creatorId: number,
  name: string,
  fields: Partial<Topic> = {},
): Topic => {
  // A given `created` also becomes `modified`. The spread below comes last, so `fields` can
  // replace any default, such as the type.
  const created = fields.created ?? now()
  return {
    id: store.nextId(),
    created,
    modified: created,
    creatorId,
    roomId: room.id,
    name,
    state: topicState.ACTIVE,
    type: TopicType.Standard,
    isLocked: false,
    pinnedMessage: null,
    ...fields,
  }
}

/**
 * Call this after every change of a topic. It marks the room as modified too, so that the next
 * synchronisation includes the change.
 */
export const changeRoomTopic = (
  service: Service,
  room: Room,
  event: EventType,
  topic: Topic,
): void => {
  // Stamped before `tellTopic`, so that the topic it receives already has the new time.
  topic.modified = now()
  room.modified = topic.modified
  tellTopic(service, room, event, topic)
}
