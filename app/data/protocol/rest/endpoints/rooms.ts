/*
 * Loads, creates and changes rooms, and checks and sets their link aliases. The central call is
 * `syncRooms`, which tells the service what the client already holds so that the reply can be
 * limited to changes. Rooms that are sent go through `transformRoomRequest`, and single rooms that
 * come back go through `transformRoomResponse`.
 */
import { convertObjectToQueryString, RoomType } from "@/foundation"
import type { Http } from "@/platform/http"
import { path } from "../path"
import {
  transformDiscoverRoomResponse,
  transformPublicRoomsResponse,
  transformRoomCategoriesResponse,
  transformRoomResponse,
  transformStatisticsResponse,
  transformSyncRoomsResponse,
} from "../replyTransforms"
import {
  type RoomFields,
  transformRoomRequest,
  transformUserLinkAliasRequest,
} from "../requestTransforms"
import { version2 } from "../version2"

/**
 * What the client holds of a room. `lastMessage: null` is sent as `lastMessageUuid: null`, and so
 * is a message without a uuid. Leaving `lastMessage` out yields `undefined` instead, so a caller
 * that didn't load it must not pass null.
 */
type KnownRoom = {
  id: string
  metaSynced?: Date | null
  /** The service sends the last message if it is another one, or if this is absent. */
  lastMessage?: { uuid?: string | null } | null
}

export const roomEndpoints = (http: Http) => ({
  /** Pass the stored rooms to get only those that have changed since. */
  syncRooms: (rooms: readonly KnownRoom[] = []) => {
    // No schema casts this, because that would delay the start if there are many rooms.
    const lastEvents = rooms.map(({ id, metaSynced, lastMessage }) => ({
      roomId: id,
      synced: metaSynced,
      lastMessageUuid: lastMessage === undefined ? undefined : (lastMessage?.uuid ?? null),
      isDefault: false,
    }))
    // Without stored rooms there is no body at all, not an empty `lastEvents` list.
    return http.post("/rooms", lastEvents.length ? { lastEvents } : undefined, {
      ...transformSyncRoomsResponse,
      isRepeatable: true,
    })
  },

  // Repeats the `id` parameter for each room: ["a", "b"] becomes /feed/rooms?id=a&id=b.
  syncFeedRooms: ({ ids }: { ids: string[] }) =>
    http.get(
      `/feed/rooms?${new URLSearchParams(ids.map((id) => ["id", id]))}`,
      {},
      transformSyncRoomsResponse,
    ),

  getRoomById: (id: string) => http.get(path`/rooms/${id}`, {}, transformRoomResponse),

  // `isCreated` tells the request transform that the room is new. `updateRoom` calls the same
  // transform without it.
  createRoom: (room: NewRoom) =>
    http.post(CREATION_PATHS[room.type] ?? "/rooms", room, {
      ...transformRoomRequest({ context: { isCreated: true } }),
      ...transformRoomResponse,
    }),

  updateRoom: (id: string, fields: RoomFields) =>
    http.patch(path`/rooms/${id}`, fields, { ...transformRoomRequest(), ...transformRoomResponse }),

  joinToRoom: (id: string) => http.post(path`/rooms/${id}/join`, undefined, transformRoomResponse),

  leaveRoom: (id: string) => http.post(path`/rooms/${id}/leave`),

  closeRoom: (id: string) => http.post(path`/rooms/${id}/close`),

  joinToDirectRoomsByInvitations: () =>
    http.post("/rooms/direct/join", undefined, { isRepeatable: true }),

  /** The viewer's room for talking to the support team. */
  supportRooms: () => http.post("/rooms/support", undefined, transformRoomResponse),

  // `data` is also the body, so the room id is passed to the request transform as well as used in
  // the path.
  updateRoomLinkAlias: (data: { roomId: string; linkAlias: string; oldUrls?: string[] }) =>
    http.put(path`/rooms/${data.roomId}/alias`, data, transformUserLinkAliasRequest),

  /** Whether the alias is free. */
  checkRoomLinkAlias: (params: { roomId: string; linkAlias: string }) =>
    http.get<boolean>(path`/rooms/${params.roomId}/alias`, params),

  getPublicRooms: (creatorId: string) =>
    http.get(path`/creators/${creatorId}/rooms`, { size: 50 }, transformPublicRoomsResponse),

  discoverRooms: () =>
    http.get(
      "/public/rooms/discovery",
      { size: 30 },
      { ...version2, ...transformDiscoverRoomResponse },
    ),

  getCategories: () => http.get("/public/room-categories", {}, transformRoomCategoriesResponse),

  getStatistic: (modified: string) =>
    http.get("/rooms/statistic", { modified }, transformStatisticsResponse),

  // The time travels in the query string although this is a POST, and no body is sent.
  shouldSyncNewMessages: (lastRoomSyncTime: string) =>
    http.post(`/rooms/should-sync${convertObjectToQueryString({ lastRoomSyncTime })}`),
})

type NewRoom = RoomFields & {
  type: RoomType
  /** Ids, phone numbers or user names of the users to invite. */
  contacts?: string[]
}

/**
 * Types that aren't listed are created at "/rooms", the fallback in `createRoom`.
 */
const CREATION_PATHS: Partial<Record<RoomType, string>> = {
  [RoomType.GROUP]: "/rooms/group",
  [RoomType.CHANNEL]: "/rooms/channel",
  [RoomType.DIRECT]: "/rooms/direct",
}
