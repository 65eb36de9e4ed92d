/*
 * Holds the translatable wording about paying for a physical consultation.
 */
import { text } from "@/foundation"

export const messages = {
  physicalConsultation: text(
    "payment.content.physicalConsultation",
    "Your payment for physical consultation",
  ),
}
