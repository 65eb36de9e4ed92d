import { Api } from "@/data/services"
import { STORAGE_KEY_PIN_CODE, UserProperties } from "@/foundation"
import { Analytics, ErrorTracker, ignoreUnreachable } from "@/platform/analytics"
import { hashSecret } from "@/platform/crypto"
import { Navigation } from "@/platform/navigation"
import { SecureStorage } from "@/platform/storage"
import { getSettingRoute } from "@/screens/session"

/** Stores a hash on this device. Neither the PIN nor its hash is sent to the service. */
export const savePin = async (pin: string): Promise<void> => {
  await SecureStorage.setItem(STORAGE_KEY_PIN_CODE, await hashSecret(pin))
  // Only tells the service that a PIN which was reset has been set again.
  await Api.getInstance()
    .http.removeResetPinCode()
    .catch(ignoreUnreachable("tell the service about the new PIN"))
}

/** Opens the screen that follows the last step of setting up an account. */
export const finishSetUp = async (): Promise<void> => {
  const api = Api.getInstance()
  const viewer = api.getCurrentUser()
  const route = await getSettingRoute({ name: viewer?.name ?? "" })
  if (!viewer || route !== "General") return void Navigation.navigate(route)
  Analytics.setUserId(viewer.id)
  Analytics.setUserProperty(UserProperties.TYPE, viewer.type)
  ErrorTracker.setUserId(viewer.id)
  await Navigation.reset("General")
  api.setAppReady(true)
}
