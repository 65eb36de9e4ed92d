import type { User } from "@/data/protocol"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"

/** What the viewer wants to hear nothing of, and from whom. */
export class NotificationsPreferencesMethods {
  syncNotificationsPreferences(this: Api): Promise<void> {
    throw new Error("not built")
  }

  syncBlockedUsers(this: Api): Promise<void> {
    throw new Error("not built")
  }

  getBlockedUsers(this: Api): ReaderPair<Results<User>> {
    throw new Error("not built")
  }
}
