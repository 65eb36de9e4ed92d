import { useEffect } from "react"
import { askToTakeOver } from "@/data/hooks"
import { Api } from "@/data/services"
import { common } from "@/foundation"
import { showAlert } from "@/platform/dialogs"
import { Navigation } from "@/platform/navigation"
import { messages } from "./messages"

/** Says when the account's records can't be kept, or belong to another tab now. */
export const StorageSubscribe = () => {
  useEffect(() => {
    const api = Api.getInstance()
    let isTold = false
    const subscription = api.onStorageFailure((failure) => {
      if (failure?.code === "lost") {
        Navigation.reset("AppLoading")
        askToTakeOver(api)
      } else if (failure && !isTold) {
        showAlert({
          title: messages.storageFailureTitle(),
          message: messages.storageFailureText(),
          buttons: [{ label: common.ok() }],
        })
      }
      isTold = failure !== undefined
    })
    return () => subscription.remove()
  }, [])
  return null
}
