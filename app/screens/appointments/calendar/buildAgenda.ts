import { addMonths, addYears, differenceInCalendarDays, max, min, parseISO } from "date-fns"
import type { Appointment } from "@/data/protocol"
import { MIN_DATE_APPOINTMENT, twoDigits } from "@/foundation"

/** A day of the agenda, as "yyyy-MM-dd" in the user's time zone. */
export type Day = { day: string; appointmentIds: readonly string[] }

/** The month calendar marks days by dots: for past appointments, future ones, and further ones. */
export type Dot = "past" | "future" | "more"

export type Agenda = {
  /** Every day from the first to the last one, also those without appointments. */
  days: readonly Day[]
  /** At most three dots for each day with appointments. */
  dots: ReadonlyMap<string, readonly Dot[]>
}

/**
 * Distributes the appointments, latest first, over the days of the agenda. Days that are the same as
 * in the `previous` agenda keep their identity, so that only the changed ones render again.
 */
export const buildAgenda = (
  appointments: readonly Pick<Appointment, "id" | "appointmentDate">[],
  now: Date,
  previous?: Agenda,
): Agenda => {
  const idsByDay = new Map<string, string[]>()
  const dots = new Map<string, Dot[]>()
  for (const { id, appointmentDate } of appointments.toReversed()) {
    const day = toDay(appointmentDate)
    const [ids, marks] = [idsByDay.get(day) ?? [], dots.get(day) ?? []]
    idsByDay.set(day, ids)
    dots.set(day, marks)
    ids.push(id)
    if (marks.length < MAX_DOTS) marks.push(appointmentDate > now ? "future" : "past")
    else marks[MAX_DOTS - 1] = "more"
  }

  const first = parseISO(MIN_DATE_APPOINTMENT)
  const end = findEnd(appointments[0]?.appointmentDate, now)
  const days = Array.from({ length: differenceInCalendarDays(end, first) + 1 }, (_, index): Day => {
    // Steps through calendar days, because a day can have 23 or 25 hours.
    const day = toDay(new Date(first.getFullYear(), first.getMonth(), first.getDate() + index))
    const appointmentIds = idsByDay.get(day) ?? NONE
    const known = previous?.days[index]
    return known && String(known.appointmentIds) === String(appointmentIds)
      ? known
      : { day, appointmentIds }
  })
  const isSame =
    days.length === previous?.days.length &&
    days.every((day, index) => day === previous.days[index])
  return { days: isSame ? previous.days : days, dots }
}

/** Returns the date as "yyyy-MM-dd" in the user's time zone. `format` is too slow for all days. */
export const toDay = (date: Date): string =>
  `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`

/** Returns this time of the day on another day. */
export const atTimeOf = (day: string, now: Date): Date => {
  const date = parseISO(day)
  date.setHours(now.getHours(), now.getMinutes())
  return date
}

/**
 * The agenda shows the next 13 months, or more if there are later appointments. Other users choose
 * the date of an appointment, and a list up to the year 9999 would block the client.
 */
const findEnd = (latest: Date | undefined, now: Date): Date => {
  const end = addMonths(now, 13)
  return latest ? min([max([end, latest]), addYears(now, MAX_YEARS)]) : end
}

const MAX_DOTS = 3
const MAX_YEARS = 20
const NONE: readonly string[] = []
