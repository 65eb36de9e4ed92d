import { reporting } from "@/platform/analytics"
import { showAlert } from "@/platform/dialogs"
import { SharedStorage } from "../storage/SharedStorage"
import { STORAGE_KEY_APPOINTMENT_AMOUNT_ALERT } from "../storage/storageKeys"
import { alerts } from "../texts/alerts"
import { common } from "../texts/common"

/**
 * Asks for confirmation before an appointment without a price is saved. Resolves when the alert is
 * shown.
 */
export const appointmentAmountAlert = async (onContinue: () => unknown): Promise<void> => {
  const stopReminding = async () => {
    // Save the appointment even if the choice can't be stored: then the user is only reminded
    // again.
    await SharedStorage.setItem(STORAGE_KEY_APPOINTMENT_AMOUNT_ALERT, true).catch(
      reporting("remember that an alert was turned off"),
    )
    await onContinue()
  }
  showAlert({
    title: alerts.appointmentAmountTitle(),
    message: alerts.appointmentAmountBody(),
    buttons: [
      { label: alerts.appointmentAmountEnterAmountAction() },
      { label: common.ok(), onPress: onContinue },
      { label: alerts.appointmentAmountDismissAction(), onPress: stopReminding },
    ],
  })
}
