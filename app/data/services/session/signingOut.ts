import { DatabaseClient } from "@/data/protocol"
import {
  noop,
  SharedStorage,
  STORAGE_KEY_AUTH,
  STORAGE_KEY_SIGNING_OUT,
  Storage,
} from "@/foundation"
import { finishDeletions } from "@/platform/database"
import { SecureStorage } from "@/platform/storage"
import type { Api } from "../Api"
import { Notificator } from "../notifications/Notificator"

/** Notes what has to go, so that a client closed on the way goes on at its next start. */
export const beginSigningOut = async (userId: string): Promise<void> => {
  const token = await SharedStorage.getItem(STORAGE_KEY_AUTH)
  await SecureStorage.setItem(STORAGE_KEY_SIGNING_OUT, JSON.stringify({ userId, token }))
}

/** Whatever of the account lies outside of its database. */
export const deleteFilesAndValues = async (api: Api, userId: string): Promise<void> => {
  // What else there is goes even if they can't be removed.
  await Notificator.forgetAll().catch(noop)
  await Storage.clear()
  // Another account that can be opened here may have files that it could not send yet.
  const accounts = Object.keys(await api.getStoredAccountsMapper())
  await api.cleanupMediaFolders(accounts.filter((id) => id !== userId))
}

export const endSigningOut = (): Promise<void> => SecureStorage.removeItem(STORAGE_KEY_SIGNING_OUT)

/** At a start: deletes what is left of accounts that were signed out. */
export const finishSigningOut = async (api: Api): Promise<void> => {
  const begun = await SecureStorage.getItem(STORAGE_KEY_SIGNING_OUT)
  if (begun) {
    const { userId, token } = JSON.parse(begun)
    // Somebody else may have signed in since.
    if (token === (await SharedStorage.getItem(STORAGE_KEY_AUTH)))
      await SharedStorage.removeItem(STORAGE_KEY_AUTH)
    await deleteFilesAndValues(api, userId)
    // From here on the database itself knows what is left to delete: whoever signs in now has files
    // of their own.
    await Promise.all([DatabaseClient.deleteStored(userId), endSigningOut()])
  }
  await finishDeletions()
}
