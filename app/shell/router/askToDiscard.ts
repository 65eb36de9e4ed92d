import { alerts, common } from "@/foundation"
import { openAlert } from "@/platform/dialogs"
import { discardScreenWork, type findScreenWork } from "@/platform/updates"

type Work = NonNullable<ReturnType<typeof findScreenWork>>

/**
 * Asks the user before a screen with unsaved work closes. The question disappears if the work is saved
 * in the meantime.
 */
export const askToDiscard = (work: Work, onDiscard: () => void): void => {
  if (work.onEnd) return
  const forget = () => {
    work.onEnd = undefined
  }
  const takeBack = openAlert({
    title: work.title ?? alerts.leaveUnsavedTitle(),
    message: work.title ? alerts.dataNotSaved() : alerts.leaveUnsavedBody(),
    buttons: [
      { label: common.no(), role: "cancel", onPress: forget },
      {
        label: common.yes(),
        onPress: () => {
          forget()
          work.onDiscard?.()
          discardScreenWork(work.screen)
          onDiscard()
        },
      },
    ],
  })
  work.onEnd = () => {
    forget()
    takeBack()
  }
}
