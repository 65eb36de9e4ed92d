import { type AppointmentRepeatType, type AppointmentState, Currency } from "@/foundation"
import { boolean, date, double, links, recordClass, text } from "@/platform/database"
import type { AppointmentInvite } from "./AppointmentInvite"

/** A paid appointment of the medical edition. */
export class Appointment extends recordClass("Appointment", "id", {
  id: text(),
  creatorId: text(),
  /** The doctor. */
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
  /** Both fees come on top of the price that the patient pays. */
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
