import { SharedStorage, STORAGE_KEY_ACCOUNTS } from "@/foundation"
import { deviceName } from "@/platform/device"
import { inTurn } from "@/platform/storage"
import type { Api } from "../Api"
import { storeUsers } from "./storeUsers"

/** Sign-in tokens by user id. */
export type StoredAccountsMap = Record<string, string>

/** The accounts on this device that the viewer can switch between without signing in again. */
export class StoredAccounts {
  async getStoredAccountsMapper(this: Api): Promise<StoredAccountsMap> {
    return (await SharedStorage.getItem(STORAGE_KEY_ACCOUNTS)) ?? {}
  }

  /** Stores the token of an account. Without a token, the account is removed. */
  syncStoredAccounts(this: Api, userId: string, token?: string): Promise<void> {
    return change(this, (accounts) =>
      token ? { ...accounts, [userId]: token } : without(accounts, [userId]),
    )
  }

  async addStoredAccount(this: Api, userId: string, token: string): Promise<void> {
    await this.syncStoredAccounts(userId, token)
    this.http.setDeviceInfo({ deviceName })
  }

  /**
   * Fetches the owners of the other accounts, so that the user can tell the accounts apart without a
   * connection, too. There are no events about owners with whom the viewer shares no room.
   */
  async syncAccountOwners(this: Api): Promise<void> {
    const accounts = await this.getStoredAccountsMapper()
    const others = Object.keys(accounts).filter((id) => id !== this.currentUser?.id)
    if (!others.length) return
    const { db } = this
    await storeUsers(db, (await this.http.getUsersByIds(others)).data)
  }

  deleteStoredAccount(this: Api, userId: string): Promise<void> {
    return this.syncStoredAccounts(userId)
  }

  deleteStoredAccountsByIds(this: Api, userIds: readonly string[]): Promise<void> {
    return change(this, (accounts) => without(accounts, userIds))
  }
}

/**
 * Runs the changes one after the other. Otherwise a change could overwrite another one that started
 * at the same time.
 */
const change = (
  api: Api,
  update: (accounts: StoredAccountsMap) => StoredAccountsMap,
): Promise<void> =>
  inTurn(STORAGE_KEY_ACCOUNTS, async () => {
    const accounts = await api.getStoredAccountsMapper()
    await SharedStorage.setItem(STORAGE_KEY_ACCOUNTS, update(accounts))
  })

const without = (accounts: StoredAccountsMap, ids: readonly string[]): StoredAccountsMap =>
  Object.fromEntries(Object.entries(accounts).filter(([id]) => !ids.includes(id)))
