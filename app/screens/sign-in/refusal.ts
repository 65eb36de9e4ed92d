import { errorAlert, failureMessage, i18n } from "@/foundation"
import { isRefusal } from "@/platform/http"

/**
 * Shows why the server rejected a request. Network problems and server errors are shown by the
 * screen.
 */
export const refusalAlert = (failure: unknown): void => {
  if (isRefusal(failure)) errorAlert({ body: localizeTime(failureMessage(failure)) })
}

/**
 * Formats the time in a message like "Try again after 2027-01-01T10:00:00.000Z" for the user, and
 * puts it on a separate line.
 */
export const localizeTime = (message: string): string =>
  message.replace(UTC_TIME, (time) => `\n${formatTime(time)}`)

const UTC_TIME = /\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d.\d{3}Z/

const formatTime = (time: string): string => {
  const date = new Date(time.replace(/.(?=\d{3}Z$)/, "."))
  return Number.isNaN(date.getTime()) ? time : i18n.date(date, SHORT)
}

const SHORT = {
  year: "2-digit",
  month: "2-digit",
  day: "2-digit",
  hour: "2-digit",
  minute: "2-digit",
} as const
