/*
 * Shows an alert with one button, on which the other error messages build. An empty title becomes
 * the general one, whereas the body is passed on as it is.
 */
import { showAlert } from "@/platform/dialogs"
import { common } from "../texts/common"

type ErrorAlert = { title?: string; body?: string; onPressButton?: () => unknown }

export const errorAlert = ({ title, body, onPressButton }: ErrorAlert): void =>
  showAlert({
    title: title || common.error(),
    message: body,
    buttons: [{ label: common.ok(), onPress: onPressButton }],
  })
