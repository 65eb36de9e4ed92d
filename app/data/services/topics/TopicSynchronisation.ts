import type { RecordValues, Topic } from "@/data/protocol"
import { SERVICE_TOPIC_IDS, topicState } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { getServiceTime } from "@/platform/http"
import type { Api } from "../Api"
import { isFetchedPreview } from "../messages/history"
import { isAllRead } from "../messages/reading"
import { beginReactions } from "../synchronisation/marks"
import { fetchTopicChanges } from "./fetchTopicChanges"
import { replaceLastMessage } from "./replaceLastMessage"

/** Keeps the stored topics up to date, and tells the service which topic the viewer reads. */
export class TopicSynchronisation {
  /**
   * Tells the service which topic the viewer reads, so that it sends the changes there. This waits
   * until the messages are synchronised, unless none have to be fetched. If the viewer switches again
   * meanwhile, only the last topic is sent.
   */
  switchToTopic(this: Api, topic: { id: string; roomId: string }): void {
    if (!topic.id) throw new Error("Api::switchToTopic - id is required")
    if (!topic.roomId) throw new Error("Api::switchToTopic - roomId is required")
    this.syncSubscriber?.remove()
    this.syncSubscriber = undefined
    const room = this.db.getById("Room", topic.roomId)
    if (this.messagesSynced || (room && isFetchedPreview(room))) {
      sendTopic(this, topic)
      return
    }
    const { socket } = this
    const subscription = this.onMessagesSynced((synced) => {
      if (!synced) return
      subscription.remove()
      // Another account may have signed in.
      if (this.socket === socket) sendTopic(this, topic)
    })
    this.syncSubscriber = subscription
  }

  /** Tells the service that the viewer reads no topic, unless another chat is open by now. */
  removeTopicsEvents(this: Api): void {
    if (this.shownChat) return
    this.syncSubscriber?.remove()
    this.syncSubscriber = undefined
    this.socket?.switchToTopic()
  }

  updateTopicFromEvent(this: Api, topic: ReceivedTopic): void {
    const { db } = this
    const lastActivity = getServiceTime().toISOString()
    db.safeBulkSave(() => {
      db.saveHandler("Topic", [{ ...topic, lastActivity }])
      const room = db.getById("Room", topic.roomId)
      if (!room) return
      const topics = room.topics.includes(topic.id) ? room.topics : [...room.topics, topic.id]
      db.saveHandler("Room", [{ id: room.id, lastActivity, topics }])
    })
    if (topic.state === topicState.DELETED) replaceLastMessage(this, topic.id)
  }
}

type ReceivedTopic = RecordValues<Topic> & { id: string; roomId: string }

const sendTopic = (api: Api, { id, roomId }: { id: string; roomId: string }): void => {
  const { db, socket } = api
  if (!socket) return
  const topicId = SERVICE_TOPIC_IDS.includes(id) ? undefined : id
  // A frame would wait for the next connection, which begins with a synchronisation anyway.
  if (!socket.connected)
    return void fetchTopicChanges(api, { roomId, topicId }).catch(
      ignoreUnreachable("fetch the changes of a topic"),
    )
  // The viewer's other devices get this message, too. One by the viewer wouldn't tell them what was read.
  const last = api.getLastUserMessages({ roomId, topicId: id, onlyRead: true })[0]?.at(0)
  const requestId = `${roomId}|${topicId ?? ""}`
  const synced = beginReactions(db, { roomId, topicId }, requestId)
  // The service marks everything before this message as read.
  const lastMessage = last && isAllRead(api, last) ? last : undefined
  socket.switchToTopic({ roomId, topicId, synced, lastMessage }, requestId)
}
