import type { Comparison } from "@/data/protocol"
import {
  type AppointmentPaymentState,
  AppointmentState,
  type AppointmentStatus,
} from "@/foundation"

export type AppointmentFilter = {
  /** The answer of an invited person. */
  status?: AppointmentStatus
  paymentState?: AppointmentPaymentState
  /** The operators for comparing the answer and the payment state. The default is "==". */
  conditionInvite?: Partial<Record<"response" | "paymentState", Comparison>>
  /** Appointments from today on, or before today. */
  dateFilter?: "future" | "past"
  /** The start of today. Pass it to read again when the day changes. */
  today?: number
  /** Appointments from this date on, whatever `dateFilter` says. */
  fromDate?: Date
  chainId?: string | null
}

/** Returns the text of the query and its arguments. */
export const toAppointmentQuery = ({
  status,
  paymentState,
  conditionInvite = {},
  dateFilter,
  today = new Date().setHours(0, 0, 0, 0),
  fromDate,
  chainId,
}: AppointmentFilter): [filter: string, ...values: unknown[]] => {
  const values: unknown[] = []
  const given = (value: unknown) => `$${values.push(value) - 1}`
  const terms = [`state != ${given(AppointmentState.DELETED)}`]
  if (typeof chainId === "string") terms.push(`chainId == ${given(chainId)}`)
  if (dateFilter || fromDate) {
    const comparison = dateFilter === "future" || fromDate ? ">=" : "<"
    terms.push(`appointmentDate ${comparison} ${given(fromDate ?? new Date(today))}`)
  }
  // Both conditions must hold for the same invite.
  const ofInvite = Object.entries({ response: status, paymentState }).flatMap(([field, value]) => {
    const comparison = conditionInvite[field as keyof typeof conditionInvite] ?? "=="
    if (!COMPARISONS.includes(comparison)) throw new TypeError(`There is no ${comparison}`)
    return value ? [`$invite.${field} ${comparison} ${given(value)}`] : []
  })
  if (ofInvite.length) {
    terms.push(`SUBQUERY(invites, $invite, ${ofInvite.join(" AND ")}).@count > 0`)
  }
  return [`${terms.join(" AND ")} SORT(appointmentDate DESC)`, ...values]
}

/** Only these operators may become part of the query text. */
const COMPARISONS: readonly Comparison[] = ["==", "!=", "<", "<=", ">", ">="]
