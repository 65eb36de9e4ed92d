/*
 * Manages the topics of a room: loading, creating, editing, following, pinning, locking, deleting
 * and restoring them. Most addresses need both the room id and the topic id, but following needs
 * only the topic id. Calls that load, create, update or restore a topic pass the reply through a
 * transform, while the others pass none.
 */
import { convertObjectToQueryString } from "@/foundation"
import type { Http } from "@/platform/http"
import type { RecordValues, Topic } from "../../database"
import { path } from "../path"
import { transformTopicResponse, transformTopicsResponse } from "../replyTransforms"
import { transformTopicRequest } from "../requestTransforms"

export const topicEndpoints = (http: Http) => ({
  getTopics: (roomId: string) =>
    http.get(path`/rooms/${roomId}/topics`, {}, transformTopicsResponse),

  getTopicById: (roomId: string, id: string) =>
    http.get(path`/rooms/${roomId}/topics/${id}`, {}, transformTopicResponse),

  // The whole topic is handed to `transformTopicRequest` as the body, including the `roomId` that
  // is also in the path.
  createTopic: (topic: RecordValues<Topic> & { roomId: string; authorId?: string | null }) =>
    http.post(path`/rooms/${topic.roomId}/topics`, topic, {
      ...transformTopicRequest,
      ...transformTopicResponse,
    }),

  // Needs no room id. The name goes into the query string and the body stays empty.
  createNotificationTopic: (name: string) =>
    http.post(
      `/rooms/notifications/topics${convertObjectToQueryString({ name })}`,
      undefined,
      transformTopicResponse,
    ),

  updateTopic: (topic: RecordValues<Topic> & { roomId: string; id: string }) =>
    http.patch(path`/rooms/${topic.roomId}/topics/${topic.id}`, topic, {
      ...transformTopicRequest,
      ...transformTopicResponse,
    }),

  followTopic: ({ id }: { id: string }) =>
    http.put(path`/notifications/preferences/follow/topics/${id}`),

  unfollowTopic: ({ id }: { id: string }) =>
    http.put(path`/notifications/preferences/unfollow/topics/${id}`),

  deleteTopic: ({ roomId, topicId }: TopicOfRoom) =>
    http.delete(path`/rooms/${roomId}/topics/${topicId}`),

  // Takes the same two ids as `deleteTopic`, so a caller that wants to offer this has to keep them
  // after deleting.
  restoreTopic: ({ roomId, topicId }: TopicOfRoom) =>
    http.post(path`/rooms/${roomId}/topics/${topicId}/restore`, {}, transformTopicResponse),

  pinMessageInTopic: ({ roomId, topicId, messageUuid }: TopicOfRoom & { messageUuid: string }) =>
    http.post(path`/rooms/${roomId}/topics/${topicId}/pin/${messageUuid}`),

  // Takes no message id, unlike pinning, because the address names only the topic.
  unpinMessageInTopic: ({ roomId, topicId }: TopicOfRoom) =>
    http.post(path`/rooms/${roomId}/topics/${topicId}/unpin`),

  // `isLock` is the wanted state, not a toggle: true posts to the address ending in /lock, false
  // to /unlock.
  lockTopic: ({ roomId, topicId, isLock }: TopicOfRoom & { isLock: boolean }) =>
    http.post(path`/rooms/${roomId}/topics/${topicId}/${isLock ? "lock" : "unlock"}`),
})

type TopicOfRoom = { roomId: string; topicId: string }
