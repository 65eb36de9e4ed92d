import { useEffect } from "react"
import { Api, type BackgroundFailure } from "@/data/services"
import { common, errorAlert, errors, failureAlert } from "@/foundation"
import { closeDialogs } from "@/platform/dialogs"
import { Navigation } from "@/platform/navigation"
import { closeRoomScreens } from "./closeRoomScreens"

/** Opens and closes screens, and shows errors, when the data services ask for it. */
export const SessionSubscribe = () => {
  useEffect(() => {
    const { emitter } = Api.getInstance()
    const subscriptions = [
      emitter.addListener("onSessionEnding", () => {
        closeDialogs()
        return Navigation.reset("AppLoading")
      }),
      emitter.addListener("onAuthenticated", (viewer) => (viewer ? undefined : closeRest())),
      emitter.addListener("onRoomLeaving", closeRoomScreens),
      emitter.addListener("onBackgroundFailure", report),
    ]
    return () => {
      for (const subscription of subscriptions) subscription.remove()
    }
  }, [])
  return null
}

/**
 * Another tab can take the account at any moment, and a tapped notification can open a screen while the
 * session ends.
 */
const closeRest = async () => {
  closeDialogs()
  if (!(await Navigation.isCurrentRoute(["AppLoading"]))) await Navigation.reset("AppLoading")
}

const report = (failure: BackgroundFailure): void => {
  if (failure.code === "editRefused") failureAlert(failure.reason)
  else errorAlert({ body: TEXTS[failure.code]() })
}

const TEXTS = {
  roomNotFetched: errors.somethingWentWrong,
  commentsDisabled: common.commentsDisabled,
}
