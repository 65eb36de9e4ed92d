import { useApi } from "@/data/hooks"
import { common } from "@/foundation"
import { showAlert } from "@/platform/dialogs"
import { texts } from "./texts"

/**
 * Returns a function that asks whether an action applies to a single appointment or also to the later
 * ones of its series. Without later ones, it acts at once.
 */
export const useSeriesQuestion = (appointmentId: string) => {
  // Each card reading its whole series would slow down the calendar, so look when it's needed.
  const hasLaterAppointments = useApi("hasLaterAppointments")
  return (title: string, act: (isForAll: boolean) => unknown): void => {
    if (!hasLaterAppointments(appointmentId)) return void act(false)
    showAlert({
      title,
      buttons: [
        { label: common.cancel(), role: "cancel" },
        { label: texts.acceptAll(), onPress: () => act(true) },
        { label: texts.acceptOnlyCurrent(), onPress: () => act(false) },
      ],
    })
  }
}
