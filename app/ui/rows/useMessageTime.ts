import { isSameDay } from "date-fns"
import { useSyncExternalStore } from "react"
import { MESSAGE_TIME_FORMAT } from "@/foundation"
import { runAfter } from "@/platform/appState"
import { useFormattedDate } from "../hooks"

/** Returns the time of a message from today, or the date of an older one. */
export const useMessageTime = (date = "", read = readDate): string | undefined => {
  const today = useToday()
  return useFormattedDate(date, isSameDay(read(date), today) ? MESSAGE_TIME_FORMAT : undefined)
}

/** Returns the start of the current day, and renders again at midnight. */
export const useToday = (): number => useSyncExternalStore(followDays, getDay)

const readDate = (text: string) => new Date(text)

/**
 * Calls `onNewDay` at each midnight. No other change would make a row replace "23:50" with the
 * date. All rows share one timer.
 */
const followDays = (onNewDay: () => void): (() => void) => {
  followers.add(onNewDay)
  if (followers.size === 1) waitForMidnight()
  return () => {
    followers.delete(onNewDay)
    if (!followers.size) timer?.cancel()
  }
}

const followers = new Set<() => void>()
let timer: { cancel: () => void } | undefined

const waitForMidnight = () => {
  timer = runAfter(new Date().setHours(24, 0, 0, 0) - Date.now(), () => {
    waitForMidnight()
    for (const onNewDay of followers) onNewDay()
  })
}

const getDay = () => new Date().setHours(0, 0, 0, 0)
