import type { Comparison } from "@/data/protocol"
import type { AppointmentPaymentState, AppointmentStatus } from "@/foundation"

export type AppointmentFilter = {
  /** The answer of an invited person. */
  status?: AppointmentStatus
  paymentState?: AppointmentPaymentState
  /** How the answer and the state of payment compare, where not for equality. */
  conditionInvite?: Partial<Record<"response" | "paymentState", Comparison>>
  /** From the start of today on, or before it. */
  dateFilter?: "future" | "past"
  /** Replaces the start of today; alone, it means from then on. */
  fromDate?: Date
  chainId?: string
}
