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
  /** How the answer and the state of payment compare, where not for equality. */
  conditionInvite?: Partial<Record<"response" | "paymentState", Comparison>>
  /** From the start of today on, or before it. */
  dateFilter?: "future" | "past"
  /** Takes the place of today; alone, it means from then on. */
  fromDate?: Date
  chainId?: string | null
}

/** The text of the query, and the values that it names. */
export const toAppointmentQuery = (
  { status, paymentState, conditionInvite = {}, dateFilter, fromDate, chainId }: AppointmentFilter,
  now = new Date(),
): [filter: string, ...values: unknown[]] => {
  const values: unknown[] = []
  const given = (value: unknown) => `$${values.push(value) - 1}`
  const terms = [`state != ${given(AppointmentState.DELETED)}`]
  if (typeof chainId === "string") terms.push(`chainId == ${given(chainId)}`)
  if (dateFilter || fromDate) {
    const comparison = dateFilter === "future" || fromDate ? ">=" : "<"
    terms.push(`appointmentDate ${comparison} ${given(fromDate ?? startOfDay(now))}`)
  }
  // One and the same invite has to meet both conditions.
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

/** They become part of the text, so nothing else may. */
const COMPARISONS: readonly Comparison[] = ["==", "!=", "<", "<=", ">", ">="]

const startOfDay = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate())
