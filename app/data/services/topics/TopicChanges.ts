import type { HttpClient, Topic } from "@/data/protocol"
import { errors, TopicType, topicState } from "@/foundation"
import type { HttpResponse } from "@/platform/http"
import type { Api } from "../Api"
import { changeAtOnce, sendChange, whenConfirmed } from "../changeAtOnce"
import { toggleMuted } from "../preferences/toggleMuted"
import { storeReply } from "../storeReply"
import { fetchTopics } from "./fetchTopics"
import { findTopicNamed } from "./findTopicNamed"
import { replaceLastMessage } from "./replaceLastMessage"

type TopicOfRoom = { id: string; roomId: string }

export type LockTopic = { roomId: string; topicId: string; isLock: boolean }

export type NewTopic = {
  roomId: string
  name: string
  type?: TopicType
  /** For a topic of comments: the uuid of the commented message. */
  pinnedMessage?: string | null
  /** For a topic of comments: the id of the author of the commented message. */
  authorId?: string | null
  id?: string
}

/** Changes of topics by the viewer. Most of them are visible before the service confirms them. */
export class TopicChanges {
  /** The topic appears in the room's list of topics when the event about it arrives. */
  addTopic(this: Api, topic: NewTopic): ReturnType<HttpClient["createTopic"]> {
    if (!topic.roomId) throw new Error("Api::addTopic - roomId is required")
    if (!topic.name) throw new Error("Api::addTopic - name is required")
    const { db } = this
    // The service compares only the stored names, so it would accept another "General": the room's
    // first topic is stored with another name.
    if (topic.type !== TopicType.Comment && findTopicNamed(db, topic.roomId, topic.name))
      throw new Error(errors.topicAlreadyExists())
    return storeReply(this.http.createTopic(topic), ({ data }) => db.safeSave("Topic", data))
  }

  /** Finds a topic with one of these names that the viewer has created since then. */
  async findCreatedTopic(
    this: Api,
    { roomId, names, since }: { roomId: string; names: readonly string[]; since: Date },
  ): Promise<Topic | undefined> {
    const { db, currentUser: viewer } = this
    await fetchTopics(this, { roomId })
    return names
      .map((name) => findTopicNamed(db, roomId, name))
      .find((topic) => topic && topic.creatorId === viewer?.id && topic.created >= since)
  }

  renameTopic(
    this: Api,
    topic: { id: string; roomId: string; name: string },
  ): ReturnType<HttpClient["updateTopic"]> {
    const { db } = this
    return storeReply(this.http.updateTopic(topic), ({ data }) => db.safeSave("Topic", data))
  }

  deleteTopic(this: Api, { id, roomId }: TopicOfRoom): Promise<HttpResponse> {
    return changeAtOnce(this, "Topic", id, { state: topicState.DELETED }, () =>
      this.http.deleteTopic({ roomId, topicId: id }),
    )
  }

  restoreTopic(
    this: Api,
    { id, roomId }: TopicOfRoom,
  ): Promise<Awaited<ReturnType<HttpClient["restoreTopic"]>>> {
    if (!roomId) throw new Error("Api::restoreTopic - roomId is required")
    if (!id) throw new Error("Api::restoreTopic - id is required")
    const { db } = this
    return storeReply(
      sendChange(this, "Topic", id, () => this.http.restoreTopic({ roomId, topicId: id })),
      ({ data }) => db.safeSave("Topic", data),
    )
  }

  /** Only visible after the service has confirmed it, because others can write until then. */
  lockTopic(
    this: Api,
    { roomId, topicId, isLock }: LockTopic,
  ): ReturnType<HttpClient["lockTopic"]> {
    const { db } = this
    return storeReply(this.http.lockTopic({ roomId, topicId, isLock }), ({ status }) => {
      if (status === 200) db.safeSave("Topic", { id: topicId, isLocked: isLock })
    })
  }

  pinMessageInTopic(
    this: Api,
    { id, roomId, pinnedMessage }: TopicOfRoom & { pinnedMessage: string },
  ): Promise<HttpResponse> {
    return changeAtOnce(this, "Topic", id, { pinnedMessage }, () =>
      this.http.pinMessageInTopic({ roomId, topicId: id, messageUuid: pinnedMessage }),
    )
  }

  unpinMessageInTopic(this: Api, { id, roomId }: TopicOfRoom): Promise<HttpResponse> {
    if (!roomId || !id) throw new Error("Api::unpinMessageInTopic - roomId and id is required")
    return changeAtOnce(this, "Topic", id, { pinnedMessage: "" }, () =>
      this.http.unpinMessageInTopic({ roomId, topicId: id }),
    )
  }

  followTopic(this: Api, { id }: { id: string }): Promise<HttpResponse> {
    return changeAtOnce(this, "Topic", id, { unfollowed: false }, () =>
      this.http.followTopic({ id }),
    )
  }

  unfollowTopic(this: Api, { id }: { id: string }): Promise<HttpResponse> {
    return storeReply(
      changeAtOnce(this, "Topic", id, { unfollowed: true }, () => this.http.unfollowTopic({ id })),
      () => replaceLastMessage(this, id),
    )
  }

  /**
   * Resolves once it is certain that the topic is deleted or unfollowed. Rejects if the service has
   * refused the viewer's request, so that the topic is back.
   */
  whenTopicGone(this: Api, { id }: { id: string }): Promise<void> {
    return whenConfirmed(this.db.getById("Topic", id), ["state", "unfollowed"])
  }

  /** Mutes or unmutes the topic. */
  toggleTopicNotificationsPreferences(
    this: Api,
    { id }: { id?: string | null },
  ): Promise<HttpResponse> | undefined {
    if (!id) return undefined
    return toggleMuted(this, "Topic", id)
  }
}
