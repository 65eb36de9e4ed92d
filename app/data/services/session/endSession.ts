import { isYulp, MEDICAL_SYNC_KEYS, SharedStorage, STORAGE_KEY_AUTH, Storage } from "@/foundation"
import { ignoreUnreachable, reporting } from "@/platform/analytics"
import { within } from "@/platform/http"
import type { Api } from "../Api"
import { clearTemporaryFiles } from "../files/clearing"
import { cancelTransfers } from "../files/transfers"
import { Notificator } from "../notifications/Notificator"
import { noteUnsent } from "../sending/accountsWithUnsent"
import { createClient } from "./reach"
import { planRemoval, removeAccounts } from "./removeAccounts"

/** `true` signs out and deletes the account's data, "partial" keeps them, `false` only closes. */
export type DestroyMode = true | "partial" | false

/** In ms. How long to wait for the service to end the push messages to this device. */
const TIME_TO_UNSUBSCRIBE = 3000

export const endSession = async (api: Api, mode: DestroyMode): Promise<void> => {
  const { currentUser, database } = api
  if (!api.authenticated || !currentUser || !database) return
  const { id } = currentUser
  await api.emitter.emitAndWait("onSessionEnding")
  // Before the request below: if the user closes the client meanwhile, they are still signed out.
  const removed = mode === true ? await planRemoval(api, [id]) : undefined
  if (!removed) await noteUnsent(api, id).catch(reporting("remember unsent messages"))
  // The browser ends them even if the service can't be reached.
  await Notificator.forgetAll().catch(reporting("end the notifications"))
  if (mode) await SharedStorage.removeItem(STORAGE_KEY_AUTH)
  // With its own client, because the account closes before the service has answered.
  const unsubscribing = within(
    TIME_TO_UNSUBSCRIBE,
    createClient(api).unSubscribeNotifications(),
  ).catch(ignoreUnreachable("end the push messages"))
  api.localizationSubscription?.remove()
  api.localizationSubscription = undefined
  // These times say which records were fetched. The next account has to fetch its own.
  if (isYulp) await Storage.multiRemove(MEDICAL_SYNC_KEYS)
  closeSession(api)
  await database.close().catch(reporting("store the last changes"))
  if (removed) await removeAccounts(api, removed).catch(reporting("delete the data of an account"))
  await unsubscribing
}

/** Leaves the account immediately. The caller has to close its database. */
export const closeSession = (api: Api): void => {
  if (!api.database) return
  api.emitter.emit("onAuthenticated", undefined, false)
  api.emitter.emit("onSynced", false)
  api.synced = false
  api.discoverySynced = false
  api.appReady = false
  api.currentUser = undefined
  api.encryptionSalt = undefined
  api.http.setAuthorization(false)
  // A late reply must not be stored in the next account's database.
  api.http.cancelAll()
  cancelTransfers()
  // Unsent messages are sent in the next session of the account.
  api.sending = new Set()
  clearTemporaryFiles().catch(reporting("delete the temporary files"))
  api.socket?.destroyClient()
  api.socket = undefined
  api.closedDatabase = api.database
  api.database = undefined
  clearTimeout(api.minuteInAppTimer)
  api.minuteInAppTimer = -1
}
