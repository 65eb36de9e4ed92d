/*
 * Holds the question of the role step and the names of its roles.
 */
import { text } from "@/foundation"

export const texts = {
  headline: text("auth.acl.headline", "Who are you?"),
  patient: text("auth.acl.patient", "Patient"),
  clinicalStaff: text("auth.acl.clinicalStaff", "Clinical staff"),
  doctor: text("auth.acl.doctor", "Doctor"),
}
