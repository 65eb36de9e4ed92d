import { Api } from "@/data/services"
import { discardWorkAlert, invalidSwitchAccountAlert } from "@/foundation"
import { wouldLoseWork } from "@/platform/updates"
import { askToTakeOver, isOpenElsewhere, resumeSession } from "./resumeSession"

/**
 * Opens another account of this device, or tells the user that the previous one stays open. The
 * service is asked first; if `isWanted` returns false afterwards, nothing happens. The user may also
 * prefer to stay with what they have entered.
 */
export const switchAccount = async (userId: string, isWanted?: () => boolean): Promise<void> => {
  const api = Api.getInstance()
  if (wouldLoseWork() && !(await discardWorkAlert())) return
  try {
    await api.switchAccount(userId, isWanted)
  } catch (failure) {
    if (isOpenElsewhere(failure)) return askToTakeOver(api)
    if (!api.authenticated) resumeSession(api)
    invalidSwitchAccountAlert()
  }
}
