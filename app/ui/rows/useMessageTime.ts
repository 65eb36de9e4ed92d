import { isSameDay } from "date-fns"
import { useSyncExternalStore } from "react"
import { useFormattedDate } from "@/data/hooks"
import { MESSAGE_TIME_FORMAT } from "@/foundation"
import { runAfter } from "@/platform/appState"

/** The time of day for a message of today, else the date. */
export const useMessageTime = (date = "", read = readDate): string | undefined => {
  const today = useToday()
  return useFormattedDate(date, isSameDay(read(date), today) ? MESSAGE_TIME_FORMAT : undefined)
}

/** When the present day began. */
export const useToday = (): number => useSyncExternalStore(followDays, getDay)

const readDate = (text: string) => new Date(text)

/** Midnight is when "23:50" becomes a date, in a row that nothing else would draw again. */
const followDays = (onNewDay: () => void): (() => void) => {
  const wait = () =>
    runAfter(new Date().setHours(24, 0, 0, 0) - Date.now(), () => {
      timer = wait()
      onNewDay()
    })
  let timer = wait()
  return () => timer.cancel()
}

const getDay = () => new Date().setHours(0, 0, 0, 0)
