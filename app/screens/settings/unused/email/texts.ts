/*
 * Holds the headline and the explanation of the email step.
 */
import { text } from "@/foundation"

export const texts = {
  headline: text("auth.email.headline", "Email address"),
  explanation: text("auth.email.explanation", "We’ll send you an email to confirm the address"),
}
