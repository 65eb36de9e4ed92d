import { Query, type User } from "@/data/protocol"
import { UserState } from "@/foundation"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"

/** What the viewer wants to hear nothing of, and from whom. */
export class NotificationsPreferencesMethods {
  /** It only sets marks: what ends on another device, the rooms and topics themselves bring. */
  async syncNotificationsPreferences(this: Api): Promise<void> {
    const { db } = this
    try {
      const { data } = await this.http.getNotificationsPreferences()
      const { mutedRooms, mutedTopics, mutedUsers, unfollowedTopics } = data
      db.safeBulkSave(() => {
        db.getCollection("Room").filtered(Query.OR("id", mutedRooms)).update("muted", true)
        db.getCollection("User").filtered(Query.OR("id", mutedUsers)).update("muted", true)
        const topics = db.getCollection("Topic")
        topics.filtered(Query.OR("id", mutedTopics)).update("muted", true)
        topics.filtered(Query.OR("id", unfollowedTopics)).update("unfollowed", true)
      })
    } catch {
      // The next synchronisation brings them.
    }
  }

  async syncBlockedUsers(this: Api): Promise<void> {
    const { db } = this
    try {
      const { data: blocked } = await this.http.getBlockedUsers()
      if (!blocked) return
      const others = blocked.length ? ` AND (${Query.AND("id", blocked, "!=")})` : ""
      db.safeBulkSave(() => {
        const users = db.getCollection("User")
        users.filtered(`state == "BLOCKED"${others}`).update("state", UserState.ACTIVE)
        users.filtered(Query.OR("id", blocked)).update("state", UserState.BLOCKED)
      })
    } catch {
      // The next synchronisation brings them.
    }
  }

  getBlockedUsers(this: Api): ReaderPair<Results<User>> {
    return [this.db.getCollection("User").filtered("state == $0", UserState.BLOCKED)]
  }
}
