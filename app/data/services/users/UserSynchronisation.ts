import type { HttpClient, RecordValues, User } from "@/data/protocol"
import type { Api } from "../Api"
import { storeReply } from "../storeReply"
import { beginList } from "../synchronisation/marks"
import { withoutUnconfirmed } from "../synchronisation/runningChanges"
import { storeUsers } from "./storeUsers"

/** Fetches users and keeps the stored ones up to date. */
export class UserSynchronisation {
  /** Fetches the members of a room who have changed since the last time. */
  syncUsers(
    this: Api,
    { roomId }: { roomId?: string | null },
  ): ReturnType<HttpClient["syncUsers"]> | Promise<void> {
    const { db } = this
    const room = roomId ? db.getById("Room", roomId) : undefined
    if (!room) return Promise.resolve()
    const { id, size: roomSize } = room
    const { since, complete } = beginList(db, "people", id)
    return storeReply(
      this.http.syncUsers({ roomId: id, roomSize, sync: since }),
      async ({ data }) => {
        await storeUsers(db, data)
        complete()
      },
    )
  }

  /**
   * Like `syncUsers`, and also fetches the members who aren't stored yet. A new member of the room
   * may not have changed for a long time.
   */
  async syncMembers(this: Api, { roomId }: { roomId: string }): Promise<void> {
    const { db } = this
    const received = await this.syncUsers({ roomId })
    const room = db.getById("Room", roomId)
    if (!room) return
    const known = new Set(received?.data?.map(({ id }) => id))
    const missing = [...room.people].filter((id) => !known.has(id) && !db.getById("User", id))
    if (missing.length) await storeUsers(db, (await this.http.getUsersByIds(missing)).data)
  }

  /** Finds users by phone numbers and e-mail addresses. */
  getUsersByRecipient(
    this: Api,
    { recipients }: { recipients: string[] },
  ): ReturnType<HttpClient["getUsersByRecipient"]> {
    if (!recipients) throw new Error("Api::getUsersByRecipient - recipients is required")
    const { db } = this
    return storeReply(this.http.getUsersByRecipient(recipients), ({ data }) => storeUsers(db, data))
  }

  getUsersLastSeen(
    this: Api,
    { ids }: { ids: string[] },
  ): ReturnType<HttpClient["getUsersLastSeen"]> {
    if (!ids?.length) throw new Error("Api::getUsersLastSeen - ids is required")
    const { db } = this
    return storeReply(this.http.getUsersLastSeen(ids), ({ data }) => db.safeSave("User", data))
  }

  /** The reply is not stored. No screen uses this. */
  getUserByName(
    this: Api,
    { search }: { search: string },
  ): ReturnType<HttpClient["getUserByName"]> {
    if (!search) throw new Error("Api::getUserByName - search is required")
    return this.http.getUserByName(search)
  }

  updateUserFromEvent(this: Api, user: RecordValues<User> & { id: string }): void {
    const { db } = this
    db.safeSave("User", withoutUnconfirmed(db.getById("User", user.id), user))
    if (user.id !== this.currentUser?.id) return
    // The viewer has changed their profile or settings, perhaps on another device. The event doesn't
    // contain the settings.
    this.syncNotificationsPreferences()
    this.syncBlockedUsers()
  }
}
