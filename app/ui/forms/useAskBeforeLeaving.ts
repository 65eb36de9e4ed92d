import { useCloseFirst } from "@/data/hooks"
import { alerts, common } from "@/foundation"
import { showAlert } from "@/platform/dialogs"
import { Navigation } from "@/platform/navigation"

/**
 * While there is a title, the user has to confirm before going back, because what they typed would
 * be lost. Returns the function for the header's back arrow.
 */
export const useAskBeforeLeaving = (title: string | undefined): (() => void) => {
  const leave = () => askBeforeLeaving(title)
  useCloseFirst(Boolean(title), leave)
  return leave
}

/** Closes the screen. With a title, the user has to confirm it. */
export const askBeforeLeaving = (title: string | undefined): void => {
  if (!title) return void Navigation.back()
  showAlert({
    title,
    message: alerts.dataNotSaved(),
    buttons: [
      { label: common.no(), role: "cancel" },
      { label: common.yes(), onPress: () => Navigation.back() },
    ],
  })
}
