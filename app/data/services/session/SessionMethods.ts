import {
  type AccountDatabaseOptions,
  DatabaseClient,
  type RecordValues,
  type User,
} from "@/data/protocol"
import {
  isYulp,
  MEDICAL_SYNC_KEYS,
  noop,
  Permission,
  PermissionType,
  SharedStorage,
  STORAGE_KEY_BIOMETRY_ENABLED,
  STORAGE_KEY_PIN_CODE,
  STORAGE_KEY_PUSH,
  STORAGE_KEY_THEME,
  STORAGE_KEY_UPDATE_IGNORE_VERSION,
  STORAGE_KEY_UPDATE_VERSION,
  STORAGE_KEY_VERIFICATION_ALERT,
  Storage,
  UserType,
} from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import type { CollectionChange, Results } from "@/platform/database"
import { ForeignReplyError, TIME_TO_ANSWER, within } from "@/platform/http"
import { SecureStorage } from "@/platform/storage"
import type { Api } from "../Api"
import { closeSession, type DestroyMode, endSession } from "./endSession"
import { GUEST, GUEST_TOKEN } from "./guest"
import { type SessionOptions, startSession } from "./startSession"

export type Profile = RecordValues<User> & { id: string }

/** Starts and ends sessions. */
export class SessionMethods {
  /**
   * Starts a session, unless one is open. If this fails, the stored token is kept, so that the next
   * start can try again. An error without a `response` means that the service was not reached, and
   * a `DatabaseOpeningError` "busy" that another tab has the account open.
   */
  initSession(this: Api, options: SessionOptions = {}): Promise<void> {
    return this.sessionQueue.run(`start ${JSON.stringify(options)}`, () =>
      startSession(this, options),
    )
  }

  /** Ends the session, if there is one. */
  destroySession(this: Api, mode: DestroyMode = true): Promise<void> {
    return this.sessionQueue.run(`end ${mode}`, () => endSession(this, mode))
  }

  async initDatabaseClient(
    this: Api,
    { id }: { id: string },
    options: Pick<AccountDatabaseOptions, "takeOver" | "setAsideUnreadable"> = {},
  ): Promise<DatabaseClient> {
    const opening = DatabaseClient.open({
      userId: id,
      key: this.databaseKey as Uint8Array,
      ...options,
      onStorageFailure: async (failure) => {
        // The caller learns why it doesn't open.
        const database = await opening.catch(noop)
        // The last changes are stored after the session has ended.
        if (!database || database !== (this.database ?? this.closedDatabase)) return
        this.emitter.emit("onStorageFailure", failure)
        if (failure?.code === "lost") closeSession(this)
      },
    })
    return opening
  }

  /**
   * Fetches the profile of the account. Guests have a fixed profile, which is returned for their
   * token.
   */
  async getProfile(this: Api, authorization: string, token: string): Promise<Profile> {
    if (token === GUEST_TOKEN) return GUEST
    const request = this.http.getProfile({ headers: { Authorization: authorization } })
    const { data } = await within(TIME_TO_ANSWER, request)
    if (!data?.id) throw new ForeignReplyError()
    return data
  }

  /** Deletes the settings of the last user. The language is kept. */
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
      ...(isYulp ? MEDICAL_SYNC_KEYS : []),
    ])
  }

  getCurrentUser(this: Api): User | undefined {
    return this.currentUser
  }

  setAppReady(this: Api, ready: boolean): void {
    this.appReady = ready
    if (this.currentUser?.type === UserType.GUEST) return
    // The user hasn't asked for their contacts, so the browser's contact picker must not open.
    if (ready) this.syncUsersAndContacts({ mayAsk: false })
    this.emitter.emit("onAppReady", ready)
  }

  /**
   * Links the contacts of the device to users of the service. Unless `mayAsk` is false, the user is
   * asked for permission. Never rejects.
   */
  async syncUsersAndContacts(this: Api, { mayAsk = true } = {}): Promise<void> {
    try {
      const canRead = mayAsk || (await Permission.isGranted(PermissionType.CONTACTS))
      const contacts = canRead ? await this.readContacts() : []
      const recipients = new Set(contacts.flatMap(({ phones, emails }) => [...phones, ...emails]))
      if (recipients.size) await this.getUsersByRecipient({ recipients: [...recipients] })
      await this.applyContacts()
    } catch (error) {
      // The contacts stay unchanged.
      ignoreUnreachable("find the contacts of the device")(error)
    }
  }

  /** Links newly stored users to the contacts of the device. */
  syncContacts(this: Api, users: Results<User>, { insertions }: CollectionChange): void {
    const ids = insertions.flatMap((position) => users[position]?.id ?? [])
    if (ids.length) this.applyContacts({ ids })
  }
}
