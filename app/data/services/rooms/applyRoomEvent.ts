import type { FrameHead, RecordValues, Room, RoomEvent } from "@/data/protocol"
import { EventType, noop, notification } from "@/foundation"
import type { Api } from "../Api"
import { Notificator } from "../notifications/Notificator"

export const updateRoomFromEvent = async (
  api: Api,
  { id, creatorId, ...changes }: RoomEvent,
  { event }: FrameHead,
): Promise<void> => {
  if (!id) return
  switch (event) {
    case EventType.ROOM_CLOSED:
      return closeRoom(api, id, creatorId)
    case EventType.ROOM_UPDATED:
      return updateRoom(api, id, changes)
    case EventType.DIRECT_ROOM_CREATED:
      api.joinRoom({ id }).catch(noop)
  }
}

const closeRoom = async (api: Api, id: string, creatorId?: string): Promise<void> => {
  const { db } = api
  api.socket?.confirmMessage({ sourceEvent: EventType.ROOM_CLOSED, sourceId: id })
  const room = db.getById("Room", id)
  if (!room || creatorId === api.currentUser?.id) return
  const notice = { title: room.name ?? "", body: notification.closedRoom() }
  await api.navigateOutsideCurrentRoom(id, notice)
  Notificator.create({ ...notice, data: {} })
  await db.removeRoom(id)
}

const updateRoom = async (api: Api, id: string, changes: RoomChanges): Promise<void> => {
  const { db } = api
  const viewerId = api.currentUser?.id ?? ""
  const room = db.getById("Room", id)
  if (!room) return
  const hasOtherRights = isAccessChanged(room, changes, viewerId)
  db.safeSave("Room", { id, ...changes })
  if (hasOtherRights) api.syncMessages({ roomId: id }).catch(noop)
  if (!changes.banned?.includes(viewerId)) return void syncDescription(api, id)
  const notice = { title: room.name ?? "", body: notification.bannedFromRoom() }
  await api.navigateOutsideCurrentRoom(id, notice)
}

/** The event contains only people and settings, but not the name, the picture and the link. */
const syncDescription = async (api: Api, id: string): Promise<void> => {
  const readRoom = () => api.db.getById("Room", id)
  const linkAlias = readRoom()?.linkAlias
  try {
    await api.syncRoom({ id })
    const room = readRoom()
    if (room?.link && room.linkAlias !== linkAlias) await api.getRoomDeepLink({ roomId: id })
  } catch {
    // The next synchronisation fetches the room again.
  }
}

type RoomChanges = Omit<RoomEvent, "id" | "creatorId">

/** Administrators and subscribers see messages that others have to pay for. */
export const isAccessChanged = (
  room: Pick<Room, "admins" | "subscribers">,
  { admins, subscribers }: Pick<RecordValues<Room>, "admins" | "subscribers">,
  viewerId: string,
): boolean =>
  (admins ?? room.admins).includes(viewerId) !== room.admins.includes(viewerId) ||
  (subscribers ?? []).includes(viewerId) !== room.subscribers.includes(viewerId)
