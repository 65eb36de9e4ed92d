/*
 * Holds the title that WalletPanel shows when isYulp is set.
 */
import { text } from "@/foundation"

export const texts = {
  physicalConsultation: text(
    "payment.content.physicalConsultation",
    "Your payment for physical consultation",
  ),
}
