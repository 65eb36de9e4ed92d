/*
 * Brings the viewer's mutes, unfollowed topics and blocked people from the service into the local
 * database. Each fetch first opens its flags, then sends the request, and applies the reply in one
 * bulk save. People whom the database lacks are fetched afterwards. Readers see the result through
 * live database queries.
 */
import type { User } from "@/data/protocol"
import { UserState } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"
import { beginFlag } from "../synchronisation/beginFlag"
import { oneAtATime } from "../synchronisation/oneAtATime"
import { storeUsers } from "../users/storeUsers"

/** Muted rooms, topics and users, and blocked users. */
export class NotificationsPreferencesMethods {
  /** Never rejects. */
  syncNotificationsPreferences(this: Api): Promise<void> {
    return oneAtATime(this.db, "preferences", () =>
      fetchPreferences(this).catch(ignoreUnreachable("fetch what is muted")),
    )
  }

  /** Never rejects. */
  syncBlockedUsers(this: Api): Promise<void> {
    return oneAtATime(this.db, "blocked users", () =>
      fetchBlockedUsers(this).catch(ignoreUnreachable("fetch the blocked users")),
    )
  }

  /**
   * Has no fetching part, so `syncBlockedUsers` must run to refresh what the reader shows.
   */
  getBlockedUsers(this: Api): ReaderPair<Results<User>> {
    return [this.db.getCollection("User").filtered("state == $0", UserState.BLOCKED)]
  }
}

const fetchPreferences = async (api: Api): Promise<void> => {
  const { db } = api
  // The first value goes to the listed ids, the second to those no longer listed.
  const flag = [true, false] as const
  // Begun before the request, so that a reply older than a change made meanwhile doesn't undo it.
  const muteRooms = beginFlag(db, "Room", "muted", flag)
  const muteTopics = beginFlag(db, "Topic", "muted", flag)
  const muteUsers = beginFlag(db, "User", "muted", flag)
  const unfollowTopics = beginFlag(db, "Topic", "unfollowed", flag)
  const { data } = await api.http.getNotificationsPreferences()
  const { mutedRooms, mutedTopics, mutedUsers, unfollowedTopics } = data
  db.safeBulkSave(() => {
    muteRooms(mutedRooms)
    muteTopics(mutedTopics)
    muteUsers(mutedUsers)
    unfollowTopics(unfollowedTopics)
  })
  const unknown = mutedUsers.filter((id) => !db.getById("User", id))
  if (!unknown.length) return
  const { data: users = [] } = await api.http.getUsersByIds(unknown)
  // The flag step above found no record for these people, so the mute is stored along with them.
  await storeUsers(
    db,
    users.map((user) => ({ ...user, muted: true })),
  )
}

const fetchBlockedUsers = async (api: Api): Promise<void> => {
  const { db } = api
  const block = beginFlag(db, "User", "state", [UserState.BLOCKED, UserState.ACTIVE])
  const { data: blocked } = await api.http.getBlockedUsers()
  // An empty list passes this check and unblocks everyone. Only a reply without data leaves the
  // states alone.
  if (!blocked) return
  db.safeBulkSave(() => block(blocked))
  // Otherwise the viewer could not unblock people whom this device doesn't know yet.
  const [, fetchUnknown] = api.getUsers({ ids: blocked })
  await fetchUnknown?.()
}
