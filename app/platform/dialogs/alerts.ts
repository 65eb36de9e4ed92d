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
 * Adds an alert to the queue. If one of its buttons cancels or does nothing, the alert can also be
 * dismissed, which presses that button. Otherwise it stays until it is answered, or until the session
 * ends.
 */
export const showAlert = (alert: Alert): void => {
  unanswered.add(add(alert))
}

/**
 * The same for an alert that doesn't belong to the session. The returned function takes it back, so call
 * it when the alert is outdated.
 */
export const openAlert = (alert: Alert): (() => void) => {
  const added = add(alert)
  return () => removeAlert(added)
}

const add = (alert: Alert): Alert => {
  const added = { ...alert }
  setAlerts([...alerts, added])
  return added
}

/** Call this when the user has pressed a button. The alert is still visible while it fades out. */
export const endQuestion = (alert: Alert): void => void unanswered.delete(alert)

/** Takes back the alerts of the session. A question counts as cancelled. */
export const cancelAlerts = (): void => {
  const cancelled = [...unanswered]
  for (const alert of cancelled) removeAlert(alert)
  for (const { buttons } of cancelled) buttons.find(({ role }) => role === "cancel")?.onPress?.()
}

/** The button that is pressed by dismissing the alert: with Escape, back or a tap outside. */
export const findDismissing = ({ buttons }: Alert): AlertButton | undefined =>
  buttons.find(({ role }) => role === "cancel") ?? buttons.find(({ onPress }) => !onPress)

export const currentAlert = (): Alert | undefined => alerts[0]

export const removeAlert = (alert: Alert | undefined): void => {
  if (alert) endQuestion(alert)
  setAlerts(alerts.filter((other) => other !== alert))
}

export const followAlerts = (listener: () => void): (() => void) =>
  changes.addListener("change", listener).remove

/** The queue. The first alert is the visible one. */
let alerts: readonly Alert[] = []
/** The alerts that the end of the session takes back. */
const unanswered = new Set<Alert>()
const changes = new EventEmitter<{ change: [] }>()

const setAlerts = (next: readonly Alert[]) => {
  alerts = next
  changes.emit("change")
}
