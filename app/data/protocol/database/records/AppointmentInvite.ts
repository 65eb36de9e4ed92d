import type { AppointmentPaymentState, AppointmentStatus } from "@/foundation"
import { recordClass, text } from "@/platform/database"

export class AppointmentInvite extends recordClass("AppointmentInvite", "id", {
  id: text(),
  appointmentId: text(),
  response: text<AppointmentStatus>(),
  paymentState: text<AppointmentPaymentState>({ optional: true }),
  invitedUserId: text({ optional: true }),
  /** The phone number of an invited person who has no account yet. */
  invitedUserPhone: text({ optional: true }),
}) {}
