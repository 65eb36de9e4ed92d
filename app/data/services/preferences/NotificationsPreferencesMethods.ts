import type { User } from "@/data/protocol"
import { UserState } from "@/foundation"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"
import { beginFlag } from "../synchronisation/beginFlag"
import { storeUsers } from "../users/storeUsers"

/** Muted rooms, topics and users, and blocked users. */
export class NotificationsPreferencesMethods {
  async syncNotificationsPreferences(this: Api): Promise<void> {
    const { db } = this
    const flag = [true, false] as const
    const muteRooms = beginFlag(db, "Room", "muted", flag)
    const muteTopics = beginFlag(db, "Topic", "muted", flag)
    const muteUsers = beginFlag(db, "User", "muted", flag)
    const unfollowTopics = beginFlag(db, "Topic", "unfollowed", flag)
    try {
      const { data } = await this.http.getNotificationsPreferences()
      const { mutedRooms, mutedTopics, mutedUsers, unfollowedTopics } = data
      db.safeBulkSave(() => {
        muteRooms(mutedRooms)
        muteTopics(mutedTopics)
        muteUsers(mutedUsers)
        unfollowTopics(unfollowedTopics)
      })
      const unknown = mutedUsers.filter((id) => !db.getById("User", id))
      if (!unknown.length) return
      const { data: users = [] } = await this.http.getUsersByIds(unknown)
      await storeUsers(
        db,
        users.map((user) => ({ ...user, muted: true })),
      )
    } catch {
      // The next synchronisation tries again.
    }
  }

  async syncBlockedUsers(this: Api): Promise<void> {
    const { db } = this
    const block = beginFlag(db, "User", "state", [UserState.BLOCKED, UserState.ACTIVE])
    try {
      const { data: blocked } = await this.http.getBlockedUsers()
      if (!blocked) return
      db.safeBulkSave(() => block(blocked))
      // Otherwise the viewer could not unblock people whom this device doesn't know yet.
      const [, fetchUnknown] = this.getUsers({ ids: blocked })
      await fetchUnknown?.()
    } catch {
      // The next synchronisation tries again.
    }
  }

  getBlockedUsers(this: Api): ReaderPair<Results<User>> {
    return [this.db.getCollection("User").filtered("state == $0", UserState.BLOCKED)]
  }
}
