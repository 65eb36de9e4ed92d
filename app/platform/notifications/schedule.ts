import { runAfter } from "@/platform/appState"
import { displayNotification } from "./display"
import { updateKept } from "./kept"
import type { LocalNotification } from "./types"

/**
 * At `time`, in milliseconds since the epoch. Browsers can't wake a closed client: it shows what fell
 * due when it is opened again.
 */
export const scheduleNotification = async (
  notification: LocalNotification,
  time: number,
): Promise<void> => {
  const entry = { notification, time }
  await updateKept("scheduled", (all) => ({ ...all, [notification.notificationId]: entry }))
  wait(notification.notificationId, time)
}

/** Takes up what earlier pages have left. */
export const resumeSchedule = async (): Promise<void> => {
  const scheduled = await updateKept("scheduled", (all) => all)
  for (const [id, { time }] of Object.entries(scheduled ?? {})) wait(id, time)
}

/** Timers can't count further. */
const LONGEST_TIMER = 2 ** 31 - 1

const wait = (id: string, time: number) => {
  const left = time - Date.now()
  if (left > 0) runAfter(Math.min(left, LONGEST_TIMER), () => wait(id, time))
  else showDue(id).catch(console.warn)
}

/** Whoever takes it out of the store shows it: other pages wait for it too. */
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
