import { Query, type User } from "@/data/protocol"
import { UserState } from "@/foundation"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"

/** Muted rooms, topics and users, and blocked users. */
export class NotificationsPreferencesMethods {
  /**
   * Rooms and topics are only marked as muted here. The mark is removed when they are synchronised,
   * because they have a `muted` field of their own.
   */
  async syncNotificationsPreferences(this: Api): Promise<void> {
    const { db } = this
    try {
      const { data } = await this.http.getNotificationsPreferences()
      const { mutedRooms, mutedTopics, mutedUsers, unfollowedTopics } = data
      db.safeBulkSave(() => {
        db.getCollection("Room").filtered(Query.OR("id", mutedRooms)).update("muted", true)
        db.getCollection("Topic").filtered(Query.OR("id", mutedTopics)).update("muted", true)
        const users = db.getCollection("User")
        users.filtered(`muted == true${except(mutedUsers)}`).update("muted", false)
        users.filtered(Query.OR("id", mutedUsers)).update("muted", true)
        const topics = db.getCollection("Topic")
        topics.filtered(`unfollowed == true${except(unfollowedTopics)}`).update("unfollowed", false)
        topics.filtered(Query.OR("id", unfollowedTopics)).update("unfollowed", true)
      })
    } catch {
      // The next synchronisation tries again.
    }
  }

  async syncBlockedUsers(this: Api): Promise<void> {
    const { db } = this
    try {
      const { data: blocked } = await this.http.getBlockedUsers()
      if (!blocked) return
      db.safeBulkSave(() => {
        const users = db.getCollection("User")
        users.filtered(`state == "BLOCKED"${except(blocked)}`).update("state", UserState.ACTIVE)
        users.filtered(Query.OR("id", blocked)).update("state", UserState.BLOCKED)
      })
    } catch {
      // The next synchronisation tries again.
    }
  }

  getBlockedUsers(this: Api): ReaderPair<Results<User>> {
    return [this.db.getCollection("User").filtered("state == $0", UserState.BLOCKED)]
  }
}

/** Returns the end of a query that excludes the records with these ids. */
const except = (ids: readonly string[]): string =>
  ids.length ? ` AND (${Query.AND("id", ids, "!=")})` : ""
