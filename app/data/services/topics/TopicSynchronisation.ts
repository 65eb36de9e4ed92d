import { cast, TopicDatabaseJSONSchema } from "@/data/protocol"
import { SERVICE_TOPIC_IDS } from "@/foundation"
import { getServiceTime } from "@/platform/http"
import type { Api } from "../Api"

/** How topics follow the service, and the service the viewer. */
export class TopicSynchronisation {
  /**
   * Tells the service which topic the viewer reads, so that it sends what changed there. It waits
   * for the messages to be synchronised; of several switches meanwhile, the last one counts.
   */
  switchToTopic(this: Api, topic: { id: string; roomId: string }): void {
    if (!topic.id) throw new Error("Api::switchToTopic - id is required")
    if (!topic.roomId) throw new Error("Api::switchToTopic - roomId is required")
    this.syncSubscriber?.remove()
    this.syncSubscriber = undefined
    if (this.messagesSynced) {
      tellTopic(this, topic)
      return
    }
    const { socket } = this
    const subscription = this.onMessagesSynced((synced) => {
      if (!synced) return
      subscription.remove()
      // Another account may have signed in.
      if (this.socket === socket) tellTopic(this, topic)
    })
    this.syncSubscriber = subscription
  }

  /** Tells the service that the viewer reads no topic. */
  removeTopicsEvents(this: Api): void {
    this.socket?.switchToTopic()
  }

  updateTopicFromEvent(this: Api, data: unknown): void {
    const { db } = this
    const topic = cast(TopicDatabaseJSONSchema, data, { dropUndeclared: true })
    const lastActivity = getServiceTime().toISOString()
    db.safeBulkSave(() => {
      db.saveHandler("Topic", [{ ...topic, lastActivity }])
      const room = db.getById("Room", topic.roomId)
      if (!room) return
      const topics = room.topics.includes(topic.id) ? room.topics : [...room.topics, topic.id]
      db.saveHandler("Room", [{ id: room.id, lastActivity, topics }])
    })
  }

  /** Notes that views and reactions are up to date: those of the topic, or else of the room. */
  updateTopicsSynced(
    this: Api,
    { roomId, topicId }: { roomId?: string | null; topicId?: string | null },
  ): void {
    const { db } = this
    const synced = new Date(getServiceTime().getTime() - OVERLAP)
    if (topicId) {
      db.safeSave("Topic", { id: topicId, synced })
    } else if (roomId) {
      const topics = db.getCollection("Topic").filtered("roomId == $0", roomId)
      if (topics.length) db.safeBulkSave(() => topics.update("synced", synced))
    }
  }
}

/** What has changed while an answer was on its way is better fetched twice than never. */
const OVERLAP = 10_000

const tellTopic = (api: Api, { id, roomId }: { id: string; roomId: string }): void => {
  if (!api.socket) return
  const isService = SERVICE_TOPIC_IDS.includes(id)
  const [read] = api.getLastUserMessages({ roomId, topicId: id, onlyRead: true })
  const topic = {
    roomId,
    topicId: isService ? undefined : id,
    synced: isService
      ? api.db.getCollection("Topic").min("synced")
      : api.db.getById("Topic", id)?.synced,
    lastMessage: read?.at(0),
  }
  api.socket.switchToTopic(topic, `${roomId}|${isService ? "" : id}`)
}
