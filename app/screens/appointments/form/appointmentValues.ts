import {
  addDays,
  addHours,
  addMonths,
  differenceInCalendarDays,
  getHours,
  getMinutes,
  isSameDay,
  isToday,
  roundToNearestMinutes,
  startOfDay,
  startOfToday,
} from "date-fns"
import { lazy, number, object } from "yup"
import type { HttpClient } from "@/data/protocol"
import {
  APPROX_FEE,
  AppointmentRepeatType,
  type Currency,
  getDefaultCurrency,
  isPelno,
  PELNO_FEE,
  UntilAppointmentType,
  YULP_FEE,
  YULP_FEE_BIG_AMOUNT,
} from "@/foundation"
import { texts } from "./texts"

/**
 * What the form shows. Days and times are kept apart, because each appointment of a series takes
 * place at the same time of its day, also after a change between summer and winter time.
 */
export type AppointmentFormValues = {
  /** The start of the (first) day. */
  day: Date
  /** In minutes after midnight. An appointment can end on the next day, from 24 hours on. */
  start: number
  end: number
  /** In minutes. Stays the same while the chosen end is too early. */
  length: number
  /** For a past day, the user can leave out the time. */
  isTimeUnknown: boolean
  repeatType: AppointmentRepeatType
  untilType: UntilAppointmentType
  lastDay: Date
  /** The typed number of appointments. */
  quantity: string
  details: string
  /** The typed number, empty if the appointment is free. */
  price: string
  currency: Currency
  isPatientFee: boolean
}

/** `startDay` is the day that the user has selected, if any. */
export const createValues = (startDay?: string): AppointmentFormValues => {
  const now = new Date()
  const soon = roundToNearestMinutes(addHours(now, 1), { nearestTo: 15 })
  const chosen = startDay ? new Date(startDay) : now
  // Late in the evening, the next free time is tomorrow.
  const day = startOfDay(isToday(chosen) ? soon : chosen)
  return {
    ...changeStart(getHours(soon) * HOUR + getMinutes(soon), { length: HOUR }),
    ...changeDay(day),
    repeatType: AppointmentRepeatType.ONCE,
    untilType: UntilAppointmentType.END_DATE,
    quantity: "5",
    details: texts.detailsValue(),
    price: "",
    currency: getDefaultCurrency(),
    isPatientFee: false,
  }
}

const HOUR = 60

/** The values that depend on the day. A series keeps the end that the user has chosen. */
export const changeDay = (day: Date, before?: Pick<AppointmentFormValues, "day" | "lastDay">) => {
  const isEndChosen = before && !isSameDay(before.lastDay, addMonths(before.day, 1))
  return {
    day,
    isTimeUnknown: day < startOfToday(),
    lastDay: isEndChosen && before.lastDay >= day ? before.lastDay : addMonths(day, 1),
  }
}

/** The end moves with the start. */
export const changeStart = (start: number, { length }: Pick<AppointmentFormValues, "length">) => ({
  start,
  end: start + length,
  length,
  isTimeUnknown: false,
})

export const changeEnd = (end: number, { start }: Pick<AppointmentFormValues, "start">) => ({
  end,
  ...(end > start && { length: end - start }),
  isTimeUnknown: false,
})

/** Checks only what is sent, so that a hidden field can't prevent saving. */
export const appointmentSchema = lazy((values: AppointmentFormValues) =>
  object({
    ...(isSeries(values) &&
      values.untilType === UntilAppointmentType.QUANTITY && {
        quantity:
          values.repeatType === AppointmentRepeatType.TWO_WEEK
            ? quantityUpTo(25, texts.quantityForTwoWeekLimitMaxError)
            : quantityUpTo(50, texts.quantityLimitMaxError),
      }),
  }),
)

export const isSeries = ({ repeatType }: Pick<AppointmentFormValues, "repeatType">): boolean =>
  repeatType !== AppointmentRepeatType.ONCE

const quantityUpTo = (most: number, tooMany: () => string) =>
  number()
    .typeError(() => texts.quantityLimitMinError())
    .min(1, () => texts.quantityLimitMinError())
    .max(most, () => tooMany())

/** The start of each appointment. */
const listDates = (values: AppointmentFormValues): Date[] => {
  const { day, start, isTimeUnknown, repeatType, untilType, lastDay, quantity } = values
  const step = DAYS_BETWEEN[repeatType]
  const count =
    step === 0
      ? 1
      : untilType === UntilAppointmentType.QUANTITY
        ? Number(quantity)
        : 1 + Math.floor(differenceInCalendarDays(lastDay, day) / step)
  return Array.from({ length: count }, (_, index) => {
    const date = addDays(day, index * step)
    return isTimeUnknown ? wholeDay(date) : atTime(date, start)
  })
}

const DAYS_BETWEEN = { ONCE: 0, DAY: 1, WEEK: 7, TWO_WEEK: 14 } satisfies Record<
  AppointmentRepeatType,
  number
>

/** From 24 hours on, the time belongs to the next day. */
const atTime = (day: Date, minutes: number): Date =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate(), 0, minutes)

/** At this hour, it is the same day almost everywhere: from Hawaii to New Zealand. */
const wholeDay = (day: Date): Date =>
  new Date(Date.UTC(day.getFullYear(), day.getMonth(), day.getDate(), 10))

/** The fees that the service will probably charge. */
export const estimateFees = (price: number, isMedical = !isPelno) => {
  if (!price) return { appFee: 0, cardFee: 0 }
  const medicalFee = price > 250 ? price * YULP_FEE_BIG_AMOUNT : YULP_FEE
  const appFee = isMedical ? medicalFee : price * PELNO_FEE
  return { appFee, cardFee: (price + appFee) * APPROX_FEE + 0.3 }
}

/** The part of the request that comes from the form. */
export const toAppointment = (values: AppointmentFormValues) => {
  const { day, end, isTimeUnknown, details, price } = values
  const dates = listDates(values).map((date) => date.toISOString())
  return {
    details: details.trim(),
    repeatType: values.repeatType,
    currency: values.currency,
    isPatientFee: values.isPatientFee,
    appointmentDates: dates,
    ...(Number(price) > 0 && { price: Number(price) }),
    ...(!isTimeUnknown && { since: dates[0], till: atTime(day, end).toISOString() }),
  } satisfies Partial<Parameters<HttpClient["createAppointment"]>[0]>
}
