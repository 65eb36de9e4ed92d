import { type DatabaseClient, type HttpClient, Query, type User } from "@/data/protocol"
import { RoomType, SYSTEM_USER_TYPES } from "@/foundation"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"
import { storeReply } from "../storeReply"
import { storeUsers } from "./storeUsers"

type Ids = readonly string[]

/** Reads the stored users, and fetches missing ones. */
export class UserQueries {
  /** With `force`, the user can be fetched even if they are stored. */
  getUser(
    this: Api,
    { id, force }: { id?: string | null; force?: boolean },
  ): ReaderPair<User, ReturnType<HttpClient["getUserById"]>> {
    if (!id) return []
    const { db } = this
    const user = db.getById("User", id)
    if (user && !force) return [user]
    const running = requestsOf(db)
    const fetch = () => {
      const known = force ? undefined : running.get(id)
      if (known) return known
      const request = storeReply(this.http.getUserById(id), ({ data }) => db.safeSave("User", data))
      running.set(id, request)
      const forget = () => running.delete(id)
      request.then(forget, forget)
      return request
    }
    return [user, fetch]
  }

  /** Without ids, all users are returned. */
  getUsers(
    this: Api,
    { ids }: { ids?: Ids } = {},
  ): ReaderPair<Results<User>, ReturnType<HttpClient["getUsersByIds"]>> {
    const { db } = this
    if (!ids) return [db.getCollection("User")]
    if (!ids.length) return []
    const users = db.getCollection("User").filtered(Query.OR("id", ids))
    const missing = ids.filter((id) => !db.getById("User", id))
    if (!missing.length) return [users]
    const fetch = () =>
      storeReply(this.http.getUsersByIds(missing), ({ data }) => storeUsers(db, data))
    return [users, fetch]
  }

  /** Finds users by their name, alias or name in the address book. */
  searchUsers(
    this: Api,
    {
      searchValue,
      excludeUserIds = [],
      includeUserIds = [],
    }: { searchValue: string; excludeUserIds?: Ids; includeUserIds?: Ids },
  ): ReaderPair<Results<User>> {
    const conditions = [
      excludeUserIds.length && Query.AND("id", excludeUserIds, "!="),
      includeUserIds.length && Query.OR("id", includeUserIds),
      Query.AND("type", SYSTEM_USER_TYPES, "!="),
    ]
    const narrowed = conditions.filter(Boolean).map((condition) => `AND (${condition})`)
    return [
      this.db.fullTextSearch({
        collection: "User",
        fieldNames: ["nameAlias", "name", "contact.name"],
        searchValue,
        additionalQuery: `${narrowed.join(" ")} SORT(created ASC)`,
      }),
    ]
  }

  /** The list may contain duplicates. */
  getAllMembersFromDirectRooms(this: Api): string[] {
    const rooms = this.db.getCollection("Room").filtered("type == $0", RoomType.DIRECT)
    return [...rooms].flatMap(({ members, admins, creatorId }) => [
      ...members,
      ...admins,
      creatorId,
    ])
  }
}

type Requests = Map<string, ReturnType<HttpClient["getUserById"]>>

/**
 * The running requests by user id. A chat shows the same unknown user in many places, which share
 * one request.
 */
const requestsOf = (db: DatabaseClient): Requests => {
  const requests = requestsByAccount.get(db) ?? new Map()
  requestsByAccount.set(db, requests)
  return requests
}

const requestsByAccount = new WeakMap<DatabaseClient, Requests>()
