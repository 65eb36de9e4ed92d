import type { RecordValues, Room, SocketFrame } from "@/data/protocol"
import { EventType, noop, notification, PaymentRule } from "@/foundation"
import type { Api } from "../Api"
import { Notificator } from "../notifications/Notificator"

/** What the service tells of a room; ids may come as numbers. */
export type RoomEventData = {
  id?: unknown
  creatorId?: unknown
  admins?: unknown[]
  assistants?: unknown[]
  banned?: unknown[]
  members?: unknown[]
  subscribers?: unknown[]
} & Pick<
  RecordValues<Room>,
  | "isTopicCreationRestricted"
  | "paymentRule"
  | "isFree"
  | "donationsOn"
  | "donationMessage"
  | "paidLikesOn"
  | "commentsOn"
>

export const updateRoomFromEvent = async (
  api: Api,
  data: RoomEventData,
  { event }: Pick<SocketFrame, "event">,
): Promise<void> => {
  const id = String(data?.id ?? "")
  if (!id) return
  switch (event) {
    case EventType.ROOM_CLOSED:
      return closeRoom(api, id, data)
    case EventType.ROOM_UPDATED:
      return updateRoom(api, id, data)
    case EventType.DIRECT_ROOM_CREATED:
      api.joinRoom({ id }).catch(noop)
  }
}

const closeRoom = async (api: Api, id: string, { creatorId }: RoomEventData): Promise<void> => {
  const { db } = api
  api.socket?.confirmMessage({ sourceEvent: EventType.ROOM_CLOSED, sourceId: id })
  const room = db.getById("Room", id)
  if (!room || String(creatorId) === api.currentUser?.id) return
  const notice = { title: room.name ?? "", body: notification.closedRoom() }
  await api.navigateOutsideCurrentRoom(id, notice)
  Notificator.create({ ...notice, data: {} })
  await db.removeRoom(id)
}

const updateRoom = async (api: Api, id: string, data: RoomEventData): Promise<void> => {
  const { db } = api
  const viewerId = api.currentUser?.id ?? ""
  const room = db.getById("Room", id)
  if (!room) return
  const values = readChanges(data)
  const hasOtherRights = isAccessChanged(room, values, viewerId)
  db.safeSave("Room", { id, ...values })
  if (hasOtherRights) api.syncMessages({ roomId: id }).catch(noop)
  if (!values.banned?.includes(viewerId)) return
  const notice = { title: room.name ?? "", body: notification.bannedFromRoom() }
  await api.navigateOutsideCurrentRoom(id, notice)
}

/** Administrators and subscribers see messages that others have to pay for. */
export const isAccessChanged = (
  room: Pick<Room, "admins" | "subscribers">,
  { admins, subscribers }: RecordValues<Room>,
  viewerId: string,
): boolean =>
  (admins ?? room.admins).includes(viewerId) !== room.admins.includes(viewerId) ||
  (subscribers ?? []).includes(viewerId) !== room.subscribers.includes(viewerId)

/** What is absent here and has no default stays as it is stored. */
export const readChanges = (data: RoomEventData): RecordValues<Room> => ({
  isTopicCreationRestricted: data.isTopicCreationRestricted,
  admins: asTexts(data.admins),
  members: asTexts(data.members),
  assistants: asTexts(data.assistants) ?? [],
  banned: asTexts(data.banned) ?? [],
  subscribers: asTexts(data.subscribers) ?? [],
  paymentRule: data.paymentRule || PaymentRule.FREE,
  isFree: typeof data.isFree === "boolean" ? data.isFree : true,
  donationsOn: data.donationsOn,
  donationMessage: data.donationMessage,
  paidLikesOn: data.paidLikesOn,
  commentsOn: data.commentsOn,
})

const asTexts = (ids: unknown): string[] | undefined =>
  Array.isArray(ids) ? ids.map(String) : undefined
