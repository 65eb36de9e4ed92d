import type { HttpClient, Topic } from "@/data/protocol"
import type { TopicsType, TopicType } from "@/foundation"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"

type Id = string | null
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

/** The topics of rooms, and which of them the viewer reads. */
export class TopicsMethods {
  getTopicsByRoom(
    this: Api,
    _selection: { roomId?: Id; type?: TopicsType },
  ): ReaderPair<Results<Topic>> {
    throw new Error("not built")
  }
  getTopicsByRooms(
    this: Api,
    _selection: { roomIds?: readonly string[] | null; type?: TopicsType },
  ): ReaderPair<Results<Topic>> {
    throw new Error("not built")
  }
  getTopic(this: Api, _topic: { id?: Id }): ReaderPair<Topic> {
    throw new Error("not built")
  }
  getTopics(this: Api, _selection: { ids?: readonly string[] | null }): ReaderPair<Results<Topic>> {
    throw new Error("not built")
  }
  getUnfollowedTopicsByRoom(this: Api, _room: { roomId?: Id }): ReaderPair<Results<Topic>> {
    throw new Error("not built")
  }
  getDeletedTopicsByRoom(this: Api, _room: { roomId?: Id }): ReaderPair<Results<Topic>> {
    throw new Error("not built")
  }
  searchTopics(this: Api, _search: { searchValue: string }): ReaderPair<Results<Topic>> {
    throw new Error("not built")
  }
  getCommentTopic(this: Api, _message: { pinnedMessage: string }): Topic | undefined {
    throw new Error("not built")
  }
  toggleTopicNotificationsPreferences(
    this: Api,
    _topic: { id?: Id },
  ): ReturnType<HttpClient["updateNotificationsPreferencesByType"]> | undefined {
    throw new Error("not built")
  }
  followTopic(this: Api, _topic: { id: string }): ReturnType<HttpClient["followTopic"]> {
    throw new Error("not built")
  }
  unfollowTopic(this: Api, _topic: { id: string }): ReturnType<HttpClient["unfollowTopic"]> {
    throw new Error("not built")
  }
  lockTopic(this: Api, _lock: LockTopic): ReturnType<HttpClient["lockTopic"]> {
    throw new Error("not built")
  }
  deleteTopic(this: Api, _topic: TopicOfRoom): ReturnType<HttpClient["deleteTopic"]> {
    throw new Error("not built")
  }
  restoreTopic(this: Api, _topic: TopicOfRoom): ReturnType<HttpClient["restoreTopic"]> {
    throw new Error("not built")
  }
  pinMessageInTopic(
    this: Api,
    _pin: TopicOfRoom & { pinnedMessage: string },
  ): ReturnType<HttpClient["pinMessageInTopic"]> {
    throw new Error("not built")
  }
  unpinMessageInTopic(
    this: Api,
    _topic: TopicOfRoom,
  ): ReturnType<HttpClient["unpinMessageInTopic"]> {
    throw new Error("not built")
  }
  addTopic(this: Api, _topic: NewTopic): ReturnType<HttpClient["createTopic"]> {
    throw new Error("not built")
  }
  switchToTopic(this: Api, _topic: TopicOfRoom): void {
    throw new Error("not built")
  }
  removeTopicsEvents(this: Api): void {
    throw new Error("not built")
  }
  updateTopicFromEvent(this: Api, _data: unknown): void {
    throw new Error("not built")
  }
  updateTopicsSynced(this: Api, _place: { roomId?: Id; topicId?: Id }): void {
    throw new Error("not built")
  }
}
