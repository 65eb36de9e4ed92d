import type { FrameHead, RoomEvent } from "@/data/protocol"
import { EventType, notification, RoomType } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import type { Api } from "../Api"
import { Notificator } from "../notifications/Notificator"
import { fetchChangedHistories } from "../synchronisation/changedHistories"
import { withoutUnconfirmed } from "../synchronisation/runningChanges"
import { fetchJoinedRoom } from "./fetchJoinedRoom"
import { loseRoom } from "./loseRoom"

export const updateRoomFromEvent = async (
  api: Api,
  { id, creatorId, ...changes }: RoomEvent,
  { event }: FrameHead,
): Promise<void> => {
  if (!id) return
  switch (event) {
    case EventType.ROOM_CLOSED:
      return closeRoom(api, id)
    case EventType.ROOM_UPDATED:
      return updateRoom(api, id, changes)
    case EventType.DIRECT_ROOM_CREATED:
      // The viewer has opened the room on another device, or is just opening it here.
      if (creatorId === api.currentUser?.id) return fetchOwnRoom(api, id)
      joinDirectRoom(api, id).catch(ignoreUnreachable("join a direct room"))
  }
}

/** Unlike with `joinRoom`, the viewer has done nothing, and needn't know if this fails. */
const joinDirectRoom = async (api: Api, id: string): Promise<void> => {
  await api.http.joinToRoom(id)
  await fetchJoinedRoom(api, id)
}

/** Opening a direct room also unblocks the other person. */
const fetchOwnRoom = async (api: Api, id: string): Promise<void> => {
  await Promise.all([api.syncRooms(), api.syncBlockedUsers()])
  await api.processDirectRooms([id])
}

const closeRoom = async (api: Api, id: string): Promise<void> => {
  api.socket?.confirmMessage({ sourceEvent: EventType.ROOM_CLOSED, sourceId: id })
  const room = api.db.getById("Room", id)
  if (!room) return
  const isDirect = room.type === RoomType.DIRECT
  const notice = await loseRoom(api, room, () => true)
  if (notice) Notificator.create({ ...notice, data: {} })
  if (isDirect) api.syncBlockedUsers()
}

const updateRoom = async (api: Api, id: string, changes: RoomChanges): Promise<void> => {
  const { db } = api
  const viewerId = api.currentUser?.id ?? ""
  const room = db.getById("Room", id)
  if (!room) {
    // The viewer was banned, and may come back.
    const isMember = changes.members?.includes(viewerId) && !changes.banned?.includes(viewerId)
    if (isMember) await api.syncRooms()
    return
  }
  db.safeSave("Room", { id, ...withoutUnconfirmed(room, changes) })
  fetchChangedHistories(api, [id])
  if (!changes.banned?.includes(viewerId))
    return void syncDescription(api, id).catch(ignoreUnreachable("fetch a changed room"))
  const notice = { title: room.name ?? "", body: notification.bannedFromRoom() }
  await api.navigateOutsideCurrentRoom(id, notice)
}

/** The event contains only people and settings, but not the name, the picture and the link. */
const syncDescription = async (api: Api, id: string): Promise<void> => {
  const readRoom = () => api.db.getById("Room", id)
  const linkAlias = readRoom()?.linkAlias
  await api.syncRoom({ id })
  const room = readRoom()
  if (room?.link && room.linkAlias !== linkAlias) await api.getRoomDeepLink({ roomId: id })
}

type RoomChanges = Omit<RoomEvent, "id" | "creatorId">
