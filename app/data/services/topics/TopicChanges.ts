import type { HttpClient } from "@/data/protocol"
import { noop, type TopicType, topicState } from "@/foundation"
import type { Api } from "../Api"
import { changeAtOnce } from "../changeAtOnce"

type TopicOfRoom = { id: string; roomId: string }

export type LockTopic = { roomId: string; topicId: string; isLock: boolean }

export type NewTopic = {
  roomId: string
  name: string
  type?: TopicType
  /** Uuid of the message that a thread of comments belongs to. */
  pinnedMessage?: string | null
  /** Who wrote that message. */
  authorId?: string | null
  id?: string
}

/** What the viewer does with topics. Most of it shows before the service has agreed. */
export class TopicChanges {
  /** The room lists the new topic once the service tells everybody of it. */
  addTopic(this: Api, topic: NewTopic): ReturnType<HttpClient["createTopic"]> {
    if (!topic.roomId) throw new Error("Api::addTopic - roomId is required")
    if (!topic.name) throw new Error("Api::addTopic - name is required")
    const { db } = this
    const request = this.http.createTopic(topic)
    request.then(({ data }) => db.safeSave("Topic", data)).catch(noop)
    return request
  }

  deleteTopic(this: Api, { id, roomId }: TopicOfRoom): ReturnType<HttpClient["deleteTopic"]> {
    return changeAtOnce(this.db, "Topic", id, { state: topicState.DELETED }, () =>
      this.http.deleteTopic({ roomId, topicId: id }),
    )
  }

  restoreTopic(this: Api, { id, roomId }: TopicOfRoom): ReturnType<HttpClient["restoreTopic"]> {
    if (!roomId) throw new Error("Api::restoreTopic - roomId is required")
    if (!id) throw new Error("Api::restoreTopic - id is required")
    const { db } = this
    const request = this.http.restoreTopic({ roomId, topicId: id })
    request.then(({ data }) => db.safeSave("Topic", data)).catch(noop)
    return request
  }

  /** Shows only when the service has agreed: until then the others can still write. */
  lockTopic(
    this: Api,
    { roomId, topicId, isLock }: LockTopic,
  ): ReturnType<HttpClient["lockTopic"]> {
    const { db } = this
    const request = this.http.lockTopic({ roomId, topicId, isLock })
    request
      .then(({ status }) => {
        if (status === 200) db.safeSave("Topic", { id: topicId, isLocked: isLock })
      })
      .catch(noop)
    return request
  }

  pinMessageInTopic(
    this: Api,
    { id, roomId, pinnedMessage }: TopicOfRoom & { pinnedMessage: string },
  ): ReturnType<HttpClient["pinMessageInTopic"]> {
    return changeAtOnce(this.db, "Topic", id, { pinnedMessage }, () =>
      this.http.pinMessageInTopic({ roomId, topicId: id, messageUuid: pinnedMessage }),
    )
  }

  unpinMessageInTopic(
    this: Api,
    { id, roomId }: TopicOfRoom,
  ): ReturnType<HttpClient["unpinMessageInTopic"]> {
    if (!roomId || !id) throw new Error("Api::unpinMessageInTopic - roomId and id is required")
    return changeAtOnce(this.db, "Topic", id, { pinnedMessage: "" }, () =>
      this.http.unpinMessageInTopic({ roomId, topicId: id }),
    )
  }

  followTopic(this: Api, { id }: { id: string }): ReturnType<HttpClient["followTopic"]> {
    return changeAtOnce(this.db, "Topic", id, { unfollowed: false }, () =>
      this.http.followTopic({ id }),
    )
  }

  unfollowTopic(this: Api, { id }: { id: string }): ReturnType<HttpClient["unfollowTopic"]> {
    return changeAtOnce(this.db, "Topic", id, { unfollowed: true }, () =>
      this.http.unfollowTopic({ id }),
    )
  }

  /** Mutes the topic, or ends it. */
  toggleTopicNotificationsPreferences(
    this: Api,
    { id }: { id?: string | null },
  ): ReturnType<HttpClient["updateNotificationsPreferencesByType"]> | undefined {
    if (!id) return undefined
    const muted = !this.db.getById("Topic", id)?.muted
    return changeAtOnce(this.db, "Topic", id, { muted }, () =>
      this.http.updateNotificationsPreferencesByType({ type: "topics", id, flag: muted }),
    )
  }
}
