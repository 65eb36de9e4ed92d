import { decodeFirstEntries, type Http } from "@/platform/http"
import type { Message, RecordValues } from "../../database"
import { cast, MessagesDatabaseJSONSchema } from "../../schemas"
import { path } from "../path"
import {
  transformCommentsCountResponse,
  transformMessageResponse,
  transformMessagesResponse,
  transformMessageViewersResponse,
  transformReactedUsersByReactionResponse,
  transformReactedUsersResponse,
} from "../replyTransforms"
import { transformMessageRequest } from "../requestTransforms"
import { version2 } from "../version2"

/** Messages are identified by the uuid that the service gave them, not by their local id. */
export const messageEndpoints = (http: Http) => ({
  getMessageById: (uuid: string, roomId: string, topicId?: string) =>
    http.get(path`/rooms/${roomId}/messages/${uuid}`, { topicId }, transformMessageResponse),

  /**
   * The messages of a room or topic that changed since `modified`, newest first. A long history
   * takes a while to arrive, so `onFirst` gets the newest messages earlier.
   */
  getMessagesBySynced: (
    roomId: string,
    params?: { topicId?: string; modified?: string | Date },
    onFirst?: (messages: FirstMessages) => void,
  ) =>
    http.get(
      path`/rooms/${roomId}/messages/history`,
      { roomId, ...params },
      { ...version2, ...transformMessagesResponse, onText: onFirst && readFirst(onFirst) },
    ),

  createMessage: (message: RecordValues<Message> & { roomId: string }) =>
    http.post(path`/rooms/${message.roomId}/messages`, message, {
      ...transformMessageRequest,
      ...transformMessageResponse,
    }),

  updateMessage: (message: RecordValues<Message> & { roomId: string; uuid: string }) =>
    http.put(path`/rooms/${message.roomId}/messages/${message.uuid}`, message, {
      ...transformMessageResponse,
      isRepeatable: true,
    }),

  /** `id` is the uuid of the message. */
  deleteMessage: ({ roomId, topicId, id }: { roomId: string; topicId: string; id: string }) =>
    http.delete(path`/rooms/${roomId}/messages/${topicId}/${id}`, undefined, {
      ...version2,
      ...transformMessageResponse,
    }),

  deleteMessages: (selection: { roomId: string; topicId?: string; messageUuids: string[] }) =>
    http.delete(path`/rooms/${selection.roomId}/messages`, selection),

  moveMessages: (move: {
    newRoomId: string
    newTopicId: string
    oldTopicId: string
    messageUuids: string[]
  }) => http.post(path`/rooms/${move.newRoomId}/messages/move`, move),

  getMessageViewers: (roomId: string, topicId: string, uuid: string) =>
    http.get(
      path`/rooms/${roomId}/messages/${topicId}/${uuid}/views`,
      {},
      { ...version2, ...transformMessageViewersResponse },
    ),

  toggleReaction: ({ roomId, topicId, uuid, content }: Reaction) =>
    http.post(path`/rooms/${roomId}/messages/${uuid}/reactions`, { content, topicId }),

  /** The reply contains lists of user ids, by reaction. */
  getReactedUsers: (roomId: string, uuid: string) =>
    http.get(
      path`/rooms/${roomId}/messages/${uuid}/reactions/members`,
      {},
      transformReactedUsersResponse,
    ),

  getReactedUsersByReaction: (roomId: string, uuid: string, reaction: string) =>
    http.get(
      path`/rooms/${roomId}/messages/${uuid}/reactions/${reaction}/members`,
      {},
      transformReactedUsersByReactionResponse,
    ),

  /** Turns the comments on a message on or off. They get a topic of the given name. */
  toggleComment: ({
    roomId,
    uuid,
    topicName,
  }: {
    roomId: string
    uuid: string
    topicName: string
  }) => http.post(path`/rooms/${roomId}/messages/${uuid}/comments/toggle`, { name: topicName }),

  getCommentsCount: (messages: { roomId: string; uuids: string[] }) =>
    http.post("/comments/count", messages, {
      ...transformCommentsCountResponse,
      isRepeatable: true,
    }),

  reBuildFeed: () => http.post("/feed/rebuild"),

  getFeedMessages: () => http.get("/feed", { size: 10_000 }, transformMessagesResponse),
})

type FirstMessages = NonNullable<ReturnType<typeof castMessages>["content"]>

const castMessages = (content: unknown[]) =>
  cast(MessagesDatabaseJSONSchema, { content }, { dropUndeclared: true })

const readFirst = (report: (messages: FirstMessages) => void) => {
  let isReported = false
  return (text: string) => {
    const entries = isReported ? [] : decodeFirstEntries(text, FIRST_MESSAGES)
    // A shorter history is complete in a moment.
    if (entries.length < FIRST_MESSAGES) return
    isReported = true
    report(castMessages(entries).content ?? [])
  }
}

/** More than most screens can show. */
const FIRST_MESSAGES = 15

type Reaction = { roomId: string; topicId?: string; uuid: string; content: string }
