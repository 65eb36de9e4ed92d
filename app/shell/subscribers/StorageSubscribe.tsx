import { useEffect } from "react"
import { Api } from "@/data/services"
import { common } from "@/foundation"
import { reporting } from "@/platform/analytics"
import { hasReturned } from "@/platform/appState"
import { showAlert } from "@/platform/dialogs"
import { Navigation } from "@/platform/navigation"
import { holdUnsavedWork } from "@/platform/updates"
import { askToTakeOver, resumeSession } from "@/screens/session"
import { texts } from "./texts"

/** The account is now open in another tab. The user can continue here where they were. */
const reopen = async (api: Api): Promise<void> => {
  await Navigation.suspend(api.currentUser?.id ?? "")
  // Safari gives the account away while the user is on another page, even if no tab has taken it.
  if (hasReturned()) resumeSession(api)
  else askToTakeOver(api)
}

/** Tells the user if the account's data can't be stored, or is now used by another tab. */
export const StorageSubscribe = () => {
  useEffect(() => {
    const api = Api.getInstance()
    let release: (() => void) | undefined
    const settle = () => {
      release?.()
      release = undefined
    }
    const subscriptions = [
      api.onStorageFailure((failure) => {
        if (failure?.code === "lost") reopen(api).catch(reporting("open the account again"))
        if (!failure || failure.code === "lost") return settle()
        if (release) return
        // An update would restart the client and lose the changes.
        release = holdUnsavedWork()
        showAlert({
          title: texts.storageFailureTitle(),
          message: texts.storageFailureText(),
          buttons: [{ label: common.ok() }],
        })
      }),
      // The next account may fail for the first time.
      api.onAuthenticated(settle),
    ]
    return () => {
      for (const subscription of subscriptions) subscription.remove()
      settle()
    }
  }, [])
  return null
}
