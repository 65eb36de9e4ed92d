import type { DiscoveryRoom, HttpClient, RecordValues, Room } from "@/data/protocol"

/** The fields of a room that have changed. If there are topics or a last message, they are complete. */
export type SyncedRoom = NonNullable<Awaited<ReturnType<HttpClient["syncRooms"]>>["data"]>[number] &
  /** The service doesn't send this field. */
  Pick<RecordValues<Room>, "lastActivity">

export type RoomChanges = { id: string } & Parameters<HttpClient["updateRoom"]>[1]

export type RoomCreation = Parameters<HttpClient["createRoom"]>[0]

export type RoleChange = { roomId: string; ids: string[]; isAdd: boolean }

/** A stored room, or one just received from the service. */
export type DiscoverableRoom = DiscoveryRoom | ReceivedDiscoveryRoom
export type ReceivedDiscoveryRoom = Awaited<ReturnType<HttpClient["discoverRooms"]>>["data"][number]

export type PublicRoom = Awaited<ReturnType<HttpClient["getPublicRooms"]>>["data"][number]
