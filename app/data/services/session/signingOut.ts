import { DatabaseClient } from "@/data/protocol"
import { SharedStorage, STORAGE_KEY_AUTH, STORAGE_KEY_SIGNING_OUT, Storage } from "@/foundation"
import { reporting } from "@/platform/analytics"
import { finishDeletions } from "@/platform/database"
import { SecureStorage } from "@/platform/storage"
import type { Api } from "../Api"
import { Notificator } from "../notifications/Notificator"

/**
 * Stores which account is being signed out. If the client is closed before everything is deleted,
 * the next start continues.
 */
export const beginSigningOut = async (userId: string): Promise<void> => {
  const token = await SharedStorage.getItem(STORAGE_KEY_AUTH)
  await SecureStorage.setItem(STORAGE_KEY_SIGNING_OUT, JSON.stringify({ userId, token }))
}

/** Deletes the data of the account that is not in its database. */
export const deleteFilesAndValues = async (api: Api, userId: string): Promise<void> => {
  await Storage.clear()
  // The other accounts on this device may have files that are not sent yet.
  const accounts = Object.keys(await api.getStoredAccountsMapper())
  await api.cleanupMediaFolders(accounts.filter((id) => id !== userId))
}

export const endSigningOut = (): Promise<void> => SecureStorage.removeItem(STORAGE_KEY_SIGNING_OUT)

/** Called at each start: deletes the remaining data of accounts that were signed out. */
export const finishSigningOut = async (api: Api): Promise<void> => {
  const unfinished = await SecureStorage.getItem(STORAGE_KEY_SIGNING_OUT)
  if (unfinished) {
    const { userId, token } = JSON.parse(unfinished)
    // Another user may have signed in since.
    if (token === (await SharedStorage.getItem(STORAGE_KEY_AUTH)))
      await SharedStorage.removeItem(STORAGE_KEY_AUTH)
    await Notificator.forgetAll().catch(reporting("end the notifications"))
    await deleteFilesAndValues(api, userId)
    // From now on, the database itself remembers what to delete. The files must not be deleted
    // again at the next start, because they would belong to another user.
    await Promise.all([DatabaseClient.deleteStored(userId), endSigningOut()])
  }
  await finishDeletions()
}
