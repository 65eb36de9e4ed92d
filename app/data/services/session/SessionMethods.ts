import {
  type AccountDatabaseOptions,
  DatabaseClient,
  type RecordValues,
  type User,
} from "@/data/protocol"
import {
  isYulp,
  noop,
  SharedStorage,
  STORAGE_KEY_BIOMETRY_ENABLED,
  STORAGE_KEY_MSG_SUGGEST_SYNCED,
  STORAGE_KEY_PATIENTS_SYNCED,
  STORAGE_KEY_PIN_CODE,
  STORAGE_KEY_PUSH,
  STORAGE_KEY_THEME,
  STORAGE_KEY_UPDATE_IGNORE_VERSION,
  STORAGE_KEY_UPDATE_VERSION,
  STORAGE_KEY_VERIFICATION_ALERT,
  Storage,
  UserType,
} from "@/foundation"
import type { CollectionChange, Results } from "@/platform/database"
import { ForeignReplyError } from "@/platform/http"
import { SecureStorage } from "@/platform/storage"
import type { Api } from "../Api"
import { closeSession, type DestroyMode, endSession } from "./endSession"
import { GUEST, GUEST_TOKEN } from "./guest"
import { type SessionOptions, startSession } from "./startSession"
import { TIME_TO_ANSWER, within } from "./within"

export type Profile = RecordValues<User> & { id: string }

/** How a session begins and ends. */
export class SessionMethods {
  /**
   * Nothing changes when a session is open. The stored token stays when the start fails, so that
   * the next one can try again: without a `response` in the error the service was not reached, and
   * a `DatabaseOpeningError` "busy" means that another tab has the account open.
   */
  initSession(this: Api, options: SessionOptions = {}): Promise<void> {
    return this.turns.take(`start ${JSON.stringify(options)}`, () => startSession(this, options))
  }

  /** Without a session nothing happens. */
  destroySession(this: Api, mode: DestroyMode = true): Promise<void> {
    return this.turns.take(`end ${mode}`, () => endSession(this, mode))
  }

  async initDatabaseClient(
    this: Api,
    { id }: { id: string },
    options: Pick<AccountDatabaseOptions, "takeOver" | "setAsideUnreadable"> = {},
  ): Promise<DatabaseClient> {
    const opening = DatabaseClient.open({
      userId: id,
      key: this.encryption?.databaseKey as Uint8Array,
      ...options,
      onStorageFailure: async (failure) => {
        const database = await opening.catch(noop)
        if (!database || this.database !== database) return
        this.emitter.emit("onStorageFailure", failure)
        if (failure?.code === "lost") closeSession(this)
      },
    })
    return opening
  }

  /** The token stands for the viewer whose profile the authorization opens. */
  async getProfile(this: Api, authorization: string, token: string): Promise<Profile> {
    if (token === GUEST_TOKEN) return GUEST
    const request = this.http.getProfile({ headers: { Authorization: authorization } })
    const { data } = await within(TIME_TO_ANSWER, request)
    if (!data?.id) throw new ForeignReplyError()
    return data
  }

  /** Forgets what one user chose here, when nobody is signed in. The language stays. */
  async cleanStorageKeys(): Promise<void> {
    if (isYulp) {
      await SecureStorage.removeItem(STORAGE_KEY_PIN_CODE)
      await SharedStorage.multiRemove([
        STORAGE_KEY_BIOMETRY_ENABLED,
        STORAGE_KEY_VERIFICATION_ALERT,
      ])
    }
    await Storage.multiRemove([
      STORAGE_KEY_PUSH,
      STORAGE_KEY_THEME,
      STORAGE_KEY_UPDATE_IGNORE_VERSION,
      STORAGE_KEY_UPDATE_VERSION,
      ...(isYulp ? [STORAGE_KEY_MSG_SUGGEST_SYNCED, STORAGE_KEY_PATIENTS_SYNCED] : []),
    ])
  }

  getCurrentUser(this: Api): User | undefined {
    return this.currentUser
  }

  setAppReady(this: Api, ready: boolean): void {
    this.appReady = ready
    if (this.currentUser?.type === UserType.GUEST) return
    if (ready) this.syncUsersAndContacts()
    this.emitter.emit("onAppReady", ready)
  }

  /** Links the device's contacts to users of the service. It never fails. */
  async syncUsersAndContacts(this: Api): Promise<void> {
    try {
      const contacts = await this.readContacts()
      const recipients = new Set(contacts.flatMap(({ phones, emails }) => [...phones, ...emails]))
      if (recipients.size) await this.getUsersByRecipient({ recipients: [...recipients] })
      await this.applyContacts()
    } catch {
      // The contacts stay as they are.
    }
  }

  /** Links users who have just become known to the device's contacts. */
  syncContacts(this: Api, users: Results<User>, { insertions }: CollectionChange): void {
    const ids = insertions.flatMap((position) => users[position]?.id ?? [])
    if (ids.length) this.applyContacts({ ids })
  }
}
