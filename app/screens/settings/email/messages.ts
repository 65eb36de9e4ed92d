/*
 * Pairs the translation keys of the email headline and explanation with English wording.
 */
import { text } from "@/foundation"

export const messages = {
  headline: text("auth.email.headline", "Email address"),
  explanation: text("auth.email.explanation", "Explanation of why we need your email"),
}
