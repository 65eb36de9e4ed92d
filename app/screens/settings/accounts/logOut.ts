import { Api } from "@/data/services"
import { common } from "@/foundation"
import { showAlert } from "@/platform/dialogs"
import { askToTakeOver, isOpenElsewhere, resumeSession } from "@/screens/session"
import { texts } from "./texts"

/** Removes the accounts from this device. Asks first if that deletes messages that were not sent. */
export const logOut = async (userIds: readonly string[]): Promise<void> => {
  const api = Api.getInstance()
  if ((await api.hasUnsentMessages(userIds)) && !(await askToDeleteUnsent())) return
  try {
    await api.logOutAccounts(userIds)
  } catch (failure) {
    if (api.authenticated) throw failure
    if (isOpenElsewhere(failure)) return askToTakeOver(api)
  }
  // Opens the greeting. If the next account only can't be opened now, the greeting tries again.
  if (!api.authenticated) resumeSession(api)
}

const askToDeleteUnsent = (): Promise<boolean> =>
  new Promise((resolve) =>
    showAlert({
      title: texts.unsentTitle(),
      message: texts.unsentText(),
      buttons: [
        { label: common.cancel(), role: "cancel", onPress: () => resolve(false) },
        { label: texts.logOut(), role: "destructive", onPress: () => resolve(true) },
      ],
    }),
  )
