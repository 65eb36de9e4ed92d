/*
 * Shows the notice about an invalid QR code and leaves what follows to the caller's `onPress`.
 */
import { showAlert } from "@/platform/dialogs"
import { alerts } from "../texts/alerts"
import { common } from "../texts/common"

export const invalidQRCodeAlert = (onPress: () => unknown): void =>
  showAlert({
    title: alerts.invalidQRCodeTitle(),
    message: alerts.invalidQRCodeMessage(),
    buttons: [{ label: common.ok(), onPress }],
  })
