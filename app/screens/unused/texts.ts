/*
 * Provides three labels, each of which pairs a translation key with its English wording.
 */
import { text } from "@/foundation"

export const texts = {
  viewingCost: text("payPerPost.content.viewingCost", "Viewing cost"),
  appointmentTutorial: text("payments-onboarding.button.title", "Payment for Appointment"),
  remember: text("payPerPost.content.remember", " Remember my choice"),
}
