import { showAlert } from "@/platform/dialogs"
import { SharedStorage } from "../storage/SharedStorage"
import { STORAGE_KEY_APPOINTMENT_AMOUNT_ALERT } from "../storage/storageKeys"
import { alerts } from "../texts/alerts"
import { common } from "../texts/common"
import { noop } from "../utilities/asynchronous"

/** Asked before an appointment without a price is saved. Resolves as soon as it is shown. */
export const appointmentAmountAlert = async (onContinue: () => unknown): Promise<void> => {
  const stopReminding = async () => {
    // A reminder too many is better than an appointment that isn't saved.
    await SharedStorage.setItem(STORAGE_KEY_APPOINTMENT_AMOUNT_ALERT, true).catch(noop)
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
