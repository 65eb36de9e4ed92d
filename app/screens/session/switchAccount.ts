import { Api } from "@/data/services"
import { invalidSwitchAccountAlert } from "@/foundation"
import { askToTakeOver, isOpenElsewhere, resumeSession } from "./resumeSession"

/**
 * Opens another account of this device, or tells the user that the previous one stays open. The
 * service is asked first; if `isWanted` returns false afterwards, nothing happens.
 */
export const switchAccount = async (userId: string, isWanted?: () => boolean): Promise<void> => {
  const api = Api.getInstance()
  try {
    await api.switchAccount(userId, isWanted)
  } catch (failure) {
    if (isOpenElsewhere(failure)) return askToTakeOver(api)
    if (!api.authenticated) resumeSession(api)
    invalidSwitchAccountAlert()
  }
}
