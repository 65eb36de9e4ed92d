/*
 * Holds the texts of the system rows as functions: `joined` and `left` are whole sentences that
 * take a name, while `created`, `deleted` and `restored` are only the verb, because the topic rows
 * draw the names around it as separate texts.
 */
import { text } from "@/foundation"

export const texts = {
  joined: text("lists.message.user.joined", "{name} has joined"),
  left: text("lists.message.user.left", "{name} left"),
  created: text("lists.message.topic.created", "has created"),
  deleted: text("lists.message.topic.deleted", "has deleted"),
  restored: text("lists.message.topic.restored", "has restored"),
  text: text(
    "lists.message.verificationEmail.text",
    "Please, verify the email address that you’ve added by pressing the button in the mail we’ve sent you.",
  ),
  button: text("lists.message.verificationEmail.button", "Resend verification email"),
  sentVerificationEmail: text(
    "lists.message.verificationEmail.sentVerificationEmail",
    "Sent verification email. Check your email inbox.",
  ),
  emailVerified: text(
    "lists.message.verificationEmail.emailVerified",
    "Your email has been verified.",
  ),
}
