import { reporting } from "@/platform/analytics"
import { runAfter } from "@/platform/appState"
import { displayNotification } from "./display"
import { updateKept } from "./kept"
import type { LocalNotification } from "./types"

/**
 * Shows a notification at `time`, in milliseconds since the epoch. Browsers can't wake a closed
 * client, so overdue notifications are shown when it is opened again.
 */
export const scheduleNotification = async (
  notification: LocalNotification,
  time: number,
): Promise<void> => {
  const entry = { notification, time }
  await updateKept("scheduled", (all) => ({ ...all, [notification.notificationId]: entry }))
  wait(notification.notificationId, time)
}

/** Starts the timers for notifications that earlier pages have scheduled. */
export const resumeSchedule = async (): Promise<void> => {
  const scheduled = await updateKept("scheduled", (all) => all)
  for (const [id, { time }] of Object.entries(scheduled ?? {})) wait(id, time)
}

/** The longest delay that `setTimeout` supports. */
const LONGEST_TIMER = 2 ** 31 - 1

const wait = (id: string, time: number) => {
  const left = time - Date.now()
  if (left > 0) runAfter(Math.min(left, LONGEST_TIMER), () => wait(id, time))
  else showDue(id).catch(reporting("show a scheduled notification"))
}

/**
 * Every open page has a timer for the notification. Only the page that removes it from the store
 * shows it.
 */
const showDue = async (id: string) => {
  let due: LocalNotification | undefined
  await updateKept("scheduled", (all = {}) => {
    const { [id]: entry, ...others } = all
    // It may have been removed, or set to a later time.
    if (!entry || entry.time > Date.now()) return all
    due = entry.notification
    return others
  })
  if (due) await displayNotification(due)
}
