/*
 * Pairs each text about the sent code and its resending with a key and English wording.
 */
import { text } from "@/foundation"

export const texts = {
  headlinePhone: text("auth.verification.headlinePhone", "We have sent a verification code to"),
  buttonResendText: text("auth.verification.buttonResendText", "Resend code"),
  buttonPhoneText: text("auth.verification.buttonPhoneText", "Wrong number?"),
}
