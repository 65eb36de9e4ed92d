import type { DiscoveryRoom, HttpClient, RecordValues, Room } from "@/data/protocol"

/** A room as the service brings it, as far as it has changed: topics and last message are whole. */
export type SyncedRoom = NonNullable<Awaited<ReturnType<HttpClient["syncRooms"]>>["data"]>[number] &
  /** Set by the client. */
  Pick<RecordValues<Room>, "lastActivity">

export type RoomChanges = { id: string } & RecordValues<Room>

export type RoomCreation = { type: Room["type"] } & RecordValues<Room> & {
    /** Who is invited, by id, phone number or user name. */
    contacts?: string[]
  }

export type RoleChange = { roomId: string; ids: string[]; isAdd: boolean }

/** Stored, or fresh from the service. */
export type DiscoverableRoom = DiscoveryRoom | ReceivedDiscoveryRoom
export type ReceivedDiscoveryRoom = Awaited<ReturnType<HttpClient["discoverRooms"]>>["data"][number]

export type PublicRoom = Awaited<ReturnType<HttpClient["getPublicRooms"]>>["data"][number]
