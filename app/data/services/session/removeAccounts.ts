import { DatabaseClient } from "@/data/protocol"
import { SharedStorage, STORAGE_KEY_AUTH, STORAGE_KEY_REMOVED, Storage } from "@/foundation"
import { reporting } from "@/platform/analytics"
import { deleteFile } from "@/platform/files"
import { deleteSharedFiles } from "@/platform/sharedFiles"
import { SecureStorage } from "@/platform/storage"
import type { Api } from "../Api"
import { whenWritten } from "../files/clearing"
import { folderOf } from "../files/mediaCache"
import { Notificator } from "../notifications/Notificator"
import { forgetUnsent } from "../sending/accountsWithUnsent"
import type { StoredAccountsMap } from "../users/StoredAccounts"

/**
 * Stores which accounts the user has logged out of. If the client is closed before `removeAccounts` has
 * deleted everything, the next start continues. Returns the accounts with their tokens.
 */
export const planRemoval = async (
  api: Api,
  userIds: readonly string[],
): Promise<StoredAccountsMap> => {
  const accounts = await api.getStoredAccountsMapper()
  const token = await SharedStorage.getItem(STORAGE_KEY_AUTH)
  const viewerId = api.currentUser?.id
  const removed = Object.fromEntries(
    userIds.map((id) => [id, (id === viewerId ? token : accounts[id]) ?? ""]),
  )
  // The user can log out on a full device, too.
  await SecureStorage.setItem(STORAGE_KEY_REMOVED, JSON.stringify(removed)).catch(
    reporting("remember which accounts are removed"),
  )
  return removed
}

/** Deletes everything that this device stores of the accounts. They must be closed. */
export const removeAccounts = async (api: Api, removed: StoredAccountsMap): Promise<void> => {
  const ids = Object.keys(removed)
  const accounts = Object.entries(await api.getStoredAccountsMapper())
  const next = accounts.find(([id]) => !ids.includes(id))
  const token = await SharedStorage.getItem(STORAGE_KEY_AUTH)
  const isOtherOpen = token !== undefined && !Object.values(removed).includes(token)
  if (token && !isOtherOpen) {
    // The next start must not open a removed account.
    await Notificator.forgetAll().catch(reporting("end the notifications"))
    if (next) await SharedStorage.setItem(STORAGE_KEY_AUTH, next[1])
    else await SharedStorage.removeItem(STORAGE_KEY_AUTH)
  }
  await api.deleteStoredAccountsByIds(ids)
  if (!next && !isOtherOpen) {
    await Storage.clear()
    await api.cleanupMediaFolders()
  }
  await whenWritten()
  await Promise.all([
    // It isn't known which account has opened them.
    deleteSharedFiles(),
    ...ids.flatMap((id) => [
      DatabaseClient.deleteStored(id),
      deleteFile(folderOf(id)),
      forgetUnsent(id),
    ]),
  ])
  await SecureStorage.removeItem(STORAGE_KEY_REMOVED)
}

/** Called at each start: deletes what is left of accounts that the user has logged out of. */
export const finishRemoval = async (api: Api): Promise<void> => {
  const stored = await SecureStorage.getItem(STORAGE_KEY_REMOVED)
  if (!stored) return
  const accounts = await api.getStoredAccountsMapper()
  // An account to which the user has signed in again has a new token.
  const left = Object.entries<string>(JSON.parse(stored)).filter(
    ([id, token]) => (accounts[id] ?? token) === token,
  )
  await removeAccounts(api, Object.fromEntries(left))
}
