import type { DatabaseClient, User } from "@/data/protocol"
import type { CollectionChange, Results } from "@/platform/database"
import type { Api } from "../Api"

export type SessionOptions = {
  /** A sign-in token; without it, the stored one. */
  token?: string
  /** Without a token, let somebody look around who never signed in here. */
  isGuestEnabled?: boolean
  /** Take the account's records from another tab that has them open. */
  takeOver?: boolean
}

/** `true` signs out and deletes the account's data, "partial" keeps them, `false` only closes. */
export type DestroyMode = true | "partial" | false

/** How a session begins and ends. */
export class SessionMethods {
  initSession(this: Api, _options: SessionOptions = {}): Promise<void> {
    throw new Error("not built")
  }

  destroySession(this: Api, _mode: DestroyMode = true): Promise<void> {
    throw new Error("not built")
  }

  initDatabaseClient(this: Api, _user: { id: string }): Promise<DatabaseClient> {
    throw new Error("not built")
  }

  getCurrentUser(this: Api): User | undefined {
    return this.currentUser
  }

  setAppReady(this: Api, _ready: boolean): void {
    throw new Error("not built")
  }

  /** Links the device's contacts to users of the service. */
  syncUsersAndContacts(this: Api): Promise<void> {
    throw new Error("not built")
  }

  syncContacts(this: Api, _users: Results<User>, _change: CollectionChange): void {
    throw new Error("not built")
  }
}
