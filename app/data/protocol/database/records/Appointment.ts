import { type AppointmentRepeatType, type AppointmentState, Currency } from "@/foundation"
import { boolean, date, double, links, recordClass, text } from "@/platform/database"
import type { AppointmentInvite } from "./AppointmentInvite"

/** An appointment that one user offers to another, who may have to pay for it. */
export class Appointment extends recordClass("Appointment", "id", {
  id: text(),
  creatorId: text(),
  /** The user who offers it: in the medical edition, a doctor. */
  ownerId: text(),
  /** The room in which it was arranged. */
  roomId: text(),
  price: double({ optional: true }),
  currency: text<Currency>({ default: Currency.USD }),
  appointmentDate: date(),
  /** The fee of the service. */
  appFee: double({ optional: true }),
  /** The fee of the payment provider. */
  providerFee: double({ optional: true }),
  /** The invited user pays both fees on top of the price. */
  isPatientFee: boolean({ optional: true }),
  /** The time slot, from here to `till`. */
  since: date({ optional: true }),
  till: date({ optional: true }),
  title: text(),
  details: text(),
  invites: links<AppointmentInvite>("AppointmentInvite"),
  state: text<AppointmentState>({ optional: true }),
  created: date({ optional: true }),
  /** Shared by the appointments of one repeating series. */
  chainId: text({ optional: true, indexed: true }),
  repeatType: text<AppointmentRepeatType>({ optional: true }),
}) {}
