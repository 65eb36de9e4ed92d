import { PatientState } from "@/foundation"
import { date, recordClass, text } from "@/platform/database"

/** A patient of the medical edition. */
export class Patient extends recordClass("Patient", "id", {
  id: text({ indexed: true }),
  email: text({ optional: true, indexed: true }),
  phone: text({ indexed: true }),
  firstName: text({ indexed: true }),
  lastName: text({ indexed: true }),
  /** The patient's insurance company. */
  insuranceName: text({ indexed: true }),
  birthDate: date(),
  modified: date({ optional: true }),
  roomId: text({ indexed: true }),
  state: text<PatientState>({ default: PatientState.ACTIVE, indexed: true }),
  /** The id of the patient's account, if there is one. */
  accountId: text({ optional: true, indexed: true }),
}) {}
