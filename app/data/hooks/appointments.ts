import type { Appointment } from "@/data/protocol"
import { AppointmentPaymentState, AppointmentStatus } from "@/foundation"
import { readHook } from "./readHook"

/** The calendar has one list from today on, and one for earlier days. */
const DateFilter = { FUTURE: "future", PAST: "past" } as const

export const useGetAppointment = readHook("getAppointment")

/** The latest come first. */
export const useGetAppointments = readHook("getAppointments")

/** No screen uses this. */
export const useGetAppointmentInvite = readHook("getAppointmentInvite")

type Appointments = readonly Appointment[]

/** The appointments for each tab of the calendar. `today` is the start of the current day. */
export const useGetAppointmentLists = (
  today: number,
): Record<keyof typeof FILTERS, Appointments> => {
  const { data: all = NONE } = useGetAppointments({ ...FILTERS.ALL, today })
  const { data: accepted = NONE } = useGetAppointments({ ...FILTERS.ACCEPTED, today })
  const { data: declined = NONE } = useGetAppointments({ ...FILTERS.DECLINED, today })
  const { data: paid = NONE } = useGetAppointments(FILTERS.PAID)
  const { data: past = NONE } = useGetAppointments({ ...FILTERS.PAST, today })
  const { data: awaiting = NONE } = useGetAppointments(FILTERS.AWAITING_PAYMENT)
  return {
    ALL: all,
    ACCEPTED: accepted,
    DECLINED: declined,
    PAID: paid,
    PAST: past,
    AWAITING_PAYMENT: awaiting,
  }
}

const NONE: Appointments = []

const FILTERS = {
  ALL: { dateFilter: DateFilter.FUTURE },
  ACCEPTED: { status: AppointmentStatus.ACCEPTED, dateFilter: DateFilter.FUTURE },
  DECLINED: { status: AppointmentStatus.DECLINED, dateFilter: DateFilter.FUTURE },
  PAID: { paymentState: AppointmentPaymentState.PAID },
  PAST: { dateFilter: DateFilter.PAST },
  AWAITING_PAYMENT: { paymentState: AppointmentPaymentState.WAITING_FOR_PAYMENT },
} as const
