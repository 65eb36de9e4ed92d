import { useEffect } from "react"
import { askToTakeOver } from "@/data/hooks"
import { Api } from "@/data/services"
import { common } from "@/foundation"
import { hasReturned } from "@/platform/appState"
import { showAlert } from "@/platform/dialogs"
import { Navigation } from "@/platform/navigation"
import { restart } from "@/platform/updates"
import { messages } from "./messages"

/** Tells the user if the account's data can't be stored, or is now used by another tab. */
export const StorageSubscribe = () => {
  useEffect(() => {
    const api = Api.getInstance()
    let isReported = false
    const subscription = api.onStorageFailure((failure) => {
      if (failure?.code === "lost" && hasReturned()) {
        // Safari gives the account away while the user is on another page. If no other tab has taken
        // it, the restarted client opens the same screen again.
        restart()
      } else if (failure?.code === "lost") {
        Navigation.reset("AppLoading")
        askToTakeOver(api)
      } else if (failure && !isReported) {
        showAlert({
          title: messages.storageFailureTitle(),
          message: messages.storageFailureText(),
          buttons: [{ label: common.ok() }],
        })
      }
      isReported = failure !== undefined
    })
    return () => subscription.remove()
  }, [])
  return null
}
