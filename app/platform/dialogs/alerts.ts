import { EventEmitter } from "@/platform/events"

export type Alert = {
  title: string
  message?: string
  /** One to three. The first is on the left, or on top where they don't fit beside each other. */
  buttons: readonly AlertButton[]
}

export type AlertButton = {
  label: string
  role?: "cancel" | "destructive"
  /** Runs within the user's tap, after the alert has closed. */
  onPress?: () => unknown
}

/**
 * Shows an alert as soon as those before it are answered, and returns at once. Where a button
 * cancels or does nothing, the alert can also be dismissed, which is the same as pressing that button;
 * otherwise it stays until it is answered.
 */
export const showAlert = (alert: Alert): void => setAlerts([...alerts, { ...alert }])

/** The button that a press beside the alert, Escape or the browser's back stands for. */
export const findDismissing = ({ buttons }: Alert): AlertButton | undefined =>
  buttons.find(({ role }) => role === "cancel") ?? buttons.find(({ onPress }) => !onPress)

export const currentAlert = (): Alert | undefined => alerts[0]

export const removeAlert = (alert: Alert): void =>
  setAlerts(alerts.filter((other) => other !== alert))

export const followAlerts = (listener: () => void): (() => void) =>
  changes.addListener("change", listener).remove

/** The one shown comes first. */
let alerts: readonly Alert[] = []
const changes = new EventEmitter<{ change: [] }>()

const setAlerts = (next: readonly Alert[]) => {
  alerts = next
  changes.emit("change")
}
