/*
 * Pairs the wording of the phone number step with its message keys.
 */
import { text } from "@/foundation"

export const texts = {
  headlinePhone: text("auth.method.headlinePhone", "Enter your phone number"),
  terms: text("auth.method.terms", "By continuing, you agree to our"),
  buttonActionText: text("auth.method.buttonActionText", "Go"),
}
