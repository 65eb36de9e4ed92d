import type { Message, Room } from "@/data/protocol"
import { TopicsType } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import type { Api } from "../Api"
import { checkMessage } from "../messages/checkNewer"
import { UNREAD_IN_ROOM } from "../messages/filters"
import { fetchHistory } from "../messages/history"
import { isUntold } from "../messages/reading"
import { accessOf } from "./accessOf"
import { beginRecent } from "./marks"

/**
 * With the rooms, the service only sends their last messages. If the viewer has read such a message,
 * perhaps on another device, that says nothing about the other topics of the room: their messages may
 * be missing on this device, or only be unread here. So this asks for them, after each connection.
 */
export const syncOtherTopics = async (api: Api): Promise<void> => {
  const rooms = api.db
    .getCollection("Room")
    .filtered("isPeeked == false SORT(lastActivity DESC)")
    .snapshot()
  for (const room of rooms) waiting.add(room)
  await check(
    api,
    rooms.filter((room) => isLastRead(room) || isUntold(api, room)),
  )
}

/** Call this when a message of the room has arrived or was read on another device. */
export const followReading = (api: Api, roomId: string): void => {
  const room = api.db.getById("Room", roomId)
  if (room && waiting.has(room) && isLastRead(room)) check(api, [room])
}

/**
 * The rooms that weren't checked since the last connection. As long as their last message is unread,
 * they are marked as unread anyway.
 */
const waiting = new WeakSet<Room>()

const isLastRead = ({ lastMessage }: Room): boolean => lastMessage?.read === true

/** Never rejects. */
const check = async (api: Api, rooms: readonly Room[]): Promise<void> => {
  for (const room of rooms) waiting.delete(room)
  const incomplete = new Set(rooms.filter((room) => mayLackMessages(api, room)))
  const unread = findNewestUnread(
    api,
    // The history of a room also says which of its messages were read on another device.
    rooms.filter((room) => !room.synced || !incomplete.has(room)),
  )
  await Promise.all([
    fetchMissing(api, selectNext([...incomplete])),
    ...selectNext(unread).map((message) => checkMessage(api, message)),
  ])
}

/** One room after the other, because a chat that the viewer opens must not wait for all of them. */
const fetchMissing = async (api: Api, rooms: readonly Room[]): Promise<void> => {
  // The viewer may have opened the chat, left the room or signed out by now.
  for (const room of rooms) {
    if (!room.isValid() || !mayLackMessages(api, room)) continue
    const fetching =
      room.synced || isUntold(api, room)
        ? fetchHistory(api, { roomId: room.id, isInBackground: true })
        : fetchRecent(api, room)
    await fetching.catch(ignoreUnreachable("fetch the messages of a room"))
  }
}

/** For a room that has never been opened on this device. */
const fetchRecent = async (api: Api, room: Room): Promise<void> => {
  const { id: roomId, lastMessage } = room
  if (!lastMessage) return
  const { since, complete } = beginRecent(api.db, room, lastMessage)
  const { data = [] } = await api.http.getMessagesBySynced(roomId, { modified: since })
  await api.processSyncedMessages(data, { roomId })
  complete()
}

/** How many rooms and how many messages are checked after a connection. */
const MOST = 10

/**
 * Selects the rooms or messages that it hasn't selected for the longest time, the latest first. Many may
 * stay unread, and would otherwise keep the others from ever being checked.
 */
const selectNext = <Item extends Room | Message>(items: readonly Item[]): Item[] => {
  const turnOf = (item: Item) => turns.get(item) ?? 0
  const next = [...items].sort((one, other) => turnOf(one) - turnOf(other)).slice(0, MOST)
  turn += 1
  for (const item of next) turns.set(item, turn)
  return next
}

let turn = 0
/** In which turn each room or message was selected last. */
const turns = new WeakMap<Room | Message, number>()

/**
 * Whether messages may be missing that were written before the last message: in other topics, or in the
 * same one while a message of the viewer was waiting to be sent.
 */
const mayLackMessages = (api: Api, room: Room): boolean => {
  const { id: roomId, lastMessage, synced, syncedAccess, recentSynced } = room
  if (!lastMessage || lastMessage.created <= (synced ?? 0)) return false
  // The service only learns what the viewer has read once nothing is missing here.
  if (isUntold(api, room)) return true
  if (!synced && lastMessage.created <= (recentSynced ?? 0)) return false
  // After a change of the access, the whole history is fetched anyway.
  if (synced && syncedAccess !== accessOf(room, api.currentUser?.id)) return false
  const hasOtherTopics = api.getTopicsByRoom({ roomId, type: TopicsType.ACTIVE })[0]!.length > 1
  return hasOtherTopics || lastMessage.creatorId === api.currentUser?.id
}

/** The newest unread message of each topic. If it was read on another device, so were the others. */
const findNewestUnread = (api: Api, rooms: readonly Room[]): Message[] => {
  const ids = new Set(rooms.map(({ id }) => id))
  const filter = api.appendInactiveTopicFilter({ query: UNREAD_IN_ROOM })
  const newest = new Map<string | null, Message>()
  for (const message of api.db.getCollection("Message").filtered(`${filter} SORT(created DESC)`))
    if (ids.has(message.roomId) && !newest.has(message.topicId))
      newest.set(message.topicId, message)
  return [...newest.values()]
}
