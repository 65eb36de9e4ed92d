import { i18n } from "../texts/i18n"

/** The day in the user's language, for example "01/31/2027" in English and "31.01.2027" in German. */
export const formatDay = (date: Date): string => i18n.date(date, DATE)

/** The time of day, for example "09:05 PM" in English and "21:05" in German. */
export const formatTime = (date: Date): string => i18n.date(date, TIME)

const DATE = { year: "numeric", month: "2-digit", day: "2-digit" } as const
const TIME = { hour: "2-digit", minute: "2-digit" } as const

/** Returns `undefined` if the value isn't a valid date. */
export const convertToDate = (value?: string | number | Date | null): Date | undefined => {
  const date = new Date(value ?? Number.NaN)
  return Number.isNaN(date.getTime()) ? undefined : date
}

/** The difference in milliseconds. No screen uses this. */
export const getDatesDiff = ({
  dateFrom,
  dateTo = new Date(),
}: {
  dateFrom: Date
  dateTo?: Date
}): number => dateTo.getTime() - dateFrom.getTime()
