import { openAlert } from "@/platform/dialogs"
import type { findWork } from "@/platform/updates"
import { alerts } from "../texts/alerts"
import { common } from "../texts/common"

type Work = NonNullable<ReturnType<typeof findWork>>

/**
 * Asks the user before a screen or sheet with unsaved work closes. The question disappears if the work
 * is saved in the meantime, or can't be.
 */
export const askToDiscard = (work: Work, onDiscard: () => void): void => {
  if (work.onEnd) return
  const forget = () => {
    work.onEnd = undefined
  }
  const takeBack = openAlert({
    ...describe(work),
    buttons: [
      { label: common.no(), role: "cancel", onPress: forget },
      {
        label: common.yes(),
        onPress: () => {
          forget()
          work.onDiscard?.()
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

const describe = ({ title, isSaving }: Work) => {
  if (isSaving) return { title: alerts.leaveSavingTitle(), message: alerts.leaveSavingBody() }
  if (title) return { title, message: alerts.dataNotSaved() }
  return { title: alerts.leaveUnsavedTitle(), message: alerts.leaveUnsavedBody() }
}
