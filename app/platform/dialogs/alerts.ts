import { EventEmitter } from "@/platform/events"

export type Alert = {
  title: string
  message?: string
  /** One to three. The first is on the left, or on top where they don't fit beside each other. */
  buttons: readonly AlertButton[]
  /** The alert is about the whole client, so it stays when the session ends or another screen opens. */
  isGeneral?: boolean
}

export type AlertButton = {
  label: string
  role?: "cancel" | "destructive"
  /** Runs within the user's tap, after the alert has closed. */
  onPress?: () => unknown
}

/**
 * Adds an alert to the queue. If one of its buttons cancels or does nothing, the alert can also be
 * dismissed, which presses that button. Otherwise it stays until it is answered.
 *
 * Alerts are cancelled when the session ends. Questions are also cancelled when another screen opens,
 * because the user would think that they are about what is shown there.
 */
export const showAlert = (alert: Alert): void => {
  openAlert(alert)
}

/** The same for an alert that can become outdated. The returned function takes it back. */
export const openAlert = (alert: Alert): (() => void) => {
  const added = { ...alert }
  setAlerts([...alerts, added])
  return () => removeAlert(added)
}

/** Call this when the user has pressed a button, because the alert stays visible while it fades out. */
export const markAnswered = (alert: Alert): void => void answered.add(alert)

export const cancelQuestions = (): void => cancel(({ buttons }) => buttons.length > 1)

export const cancelAlerts = (): void => cancel(() => true)

const cancel = (isOutdated: (alert: Alert) => boolean) => {
  const cancelled = alerts.filter(
    (alert) => !alert.isGeneral && !answered.has(alert) && isOutdated(alert),
  )
  setAlerts(alerts.filter((alert) => !cancelled.includes(alert)))
  for (const { buttons } of cancelled) buttons.find(({ role }) => role === "cancel")?.onPress?.()
}

/** The button that is pressed by dismissing the alert: with Escape, back or a tap outside. */
export const findDismissing = ({ buttons }: Alert): AlertButton | undefined =>
  buttons.find(({ role }) => role === "cancel") ?? buttons.find(({ onPress }) => !onPress)

export const currentAlert = (): Alert | undefined => alerts[0]

export const removeAlert = (alert: Alert | undefined): void =>
  setAlerts(alerts.filter((other) => other !== alert))

export const followAlerts = (listener: () => void): (() => void) =>
  changes.addListener("change", listener).remove

/** The queue. The first alert is the visible one. */
let alerts: readonly Alert[] = []
const answered = new WeakSet<Alert>()
const changes = new EventEmitter<{ change: [] }>()

const setAlerts = (next: readonly Alert[]) => {
  alerts = next
  changes.emit("change")
}
