import { DatabaseClient } from "@/data/protocol"
import { SharedStorage, STORAGE_KEY_AUTH, STORAGE_KEY_SIGNING_OUT, Storage } from "@/foundation"
import { finishDeletions } from "@/platform/database"
import { SecureStorage } from "@/platform/storage"
import type { Api } from "../Api"

/** Notes what has to go, so that a client closed on the way goes on at its next start. */
export const beginSigningOut = async (userId: string): Promise<void> => {
  const token = await SharedStorage.getItem(STORAGE_KEY_AUTH)
  await SecureStorage.setItem(STORAGE_KEY_SIGNING_OUT, JSON.stringify({ userId, token }))
}

/** Whatever of the account lies outside of its database. */
export const deleteFilesAndValues = async (api: Api): Promise<void> => {
  await Storage.clear()
  await api.cleanupMediaFolders()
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
    await deleteFilesAndValues(api)
    await DatabaseClient.deleteStored(userId)
    await endSigningOut()
  }
  await finishDeletions()
}
