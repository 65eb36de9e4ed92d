import { AUTH_METHOD, text } from "@/foundation"

export const texts = {
  buttonPhoneText: text("auth.greeting.buttonPhoneText", "Sign up with phone number"),
  buttonNameText: text("auth.greeting.buttonNameText", "Log in with your username"),
}

/** The title of the button that begins the sign-in. */
export const nameSignIn = (): string =>
  AUTH_METHOD === "zek" ? texts.buttonNameText() : texts.buttonPhoneText()
