/*
 * Pairs each text of the user name sign-in with its key and English wording. The entries are
 * functions, which the screen calls while it renders or when it describes a refusal.
 */
import { text } from "@/foundation"

export const texts = {
  login: text("auth.zekMethod.login", "Log In"),
  description: text(
    "auth.zekMethod.description",
    "Please enter your username and password to Log In",
  ),
  username: text("auth.zekMethod.username", "Username"),
  password: text("auth.zekMethod.password", "Password"),
  iam: text("auth.zekMethod.iam", "I am a...*"),
  citizen: text("auth.zekMethod.citizen", "Citizen"),
  merchant: text("auth.zekMethod.merchant", "Merchant"),
  userNotFound: text("auth.zekMethod.userNotFound", "User not found"),
  notAuthorized: text("auth.zekMethod.notAuthorizedException", "Incorrect username or password"),
}
