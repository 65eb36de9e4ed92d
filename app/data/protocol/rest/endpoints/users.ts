/*
 * Maps operations on user accounts to requests of the `http` client that is passed in, and keeps
 * no state of its own. Ids that become part of the address go through `path`, which encodes them,
 * while names, contacts and lists are handed over as separate data. Lookups attach a reply
 * transform that casts what the server sends, and `syncUsers` also casts its request body.
 */
import type { RoomSize } from "@/foundation"
import type { Http } from "@/platform/http"
import { path } from "../path"
import {
  transformMyPeopleResponse,
  transformUserResponse,
  transformUsersLastSeenResponse,
  transformUsersResponse,
} from "../replyTransforms"
import { transformSyncUsersRequest } from "../requestTransforms"
import { version2 } from "../version2"

/** Large enough to get all followed users in one page. */
const ALL = 10_000

export const userEndpoints = (http: Http) => ({
  getUsersByIds: (ids: string[]) =>
    http.post("/accounts", { ids }, { ...transformUsersResponse, isRepeatable: true }),

  /** Finds users by phone numbers and e-mail addresses. */
  getUsersByRecipient: (contacts: string[]) =>
    http.post("/accounts", { contacts }, { ...transformUsersResponse, isRepeatable: true }),

  /** The members of a room who have changed since `sync`. */
  syncUsers: (room: { roomId: string; roomSize?: RoomSize | null; sync?: Date | string | null }) =>
    http.post("/accounts/intersect", room, {
      ...version2,
      ...transformSyncUsersRequest,
      ...transformUsersResponse,
      isRepeatable: true,
    }),

  getUserById: (id: string) => http.get(path`/accounts/${id}`, {}, transformUserResponse),

  getUserByName: (username: string) =>
    http.get("/accounts/zek", { username }, transformUserResponse),

  // `params` is spread last, so a caller's `size` replaces `ALL`: `{ page: 2 }` still asks for
  // 10,000 entries, `{ size: 20 }` for 20.
  getMyFollowings: (params?: Page) =>
    http.get("/accounts/followings", { size: ALL, ...params }, transformMyPeopleResponse),

  getMyFollowers: (params?: Page) =>
    http.get("/accounts/followers", { size: ALL, ...params }, transformMyPeopleResponse),

  followUser: ({ userId }: { userId: string }) => http.post(path`/accounts/follow/${userId}`),

  unFollowUser: ({ userId }: { userId: string }) => http.delete(path`/accounts/follow/${userId}`),

  // The ids are the body itself, not wrapped in an object as in `getUsersByIds`.
  getUsersLastSeen: (ids: string[]) =>
    http.post("/accounts/last-seen", ids, {
      ...transformUsersLastSeenResponse,
      isRepeatable: true,
    }),

  /** Sets the name that the viewer sees for a user. */
  updateUserNameAlias: (data: { alias: string; aliasFor: string }) =>
    http.put("/accounts/name-alias", data),
})

type Page = { page?: number; size?: number }
