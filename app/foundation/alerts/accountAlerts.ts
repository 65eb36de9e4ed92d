/*
 * Shows the two dialogs about switching accounts: a question whose buttons run the caller's
 * callbacks, and a notice whose only button has no handler. Neither reports back in any other way.
 */
import { showAlert } from "@/platform/dialogs"
import { alerts } from "../texts/alerts"
import { common } from "../texts/common"

export const switchAccountAlert = (onConfirm: () => unknown, onCancel: () => unknown): void =>
  showAlert({
    title: alerts.switchAccountTitle(),
    message: alerts.switchAccountMessage(),
    buttons: [
      { label: common.cancel(), role: "cancel", onPress: onCancel },
      { label: common.ok(), onPress: onConfirm },
    ],
  })

export const invalidSwitchAccountAlert = (): void =>
  showAlert({
    title: alerts.invalidSwitchAccountTitle(),
    message: alerts.invalidSwitchAccountMessage(),
    buttons: [{ label: common.ok() }],
  })
