/*
 * Holds the wording for the two screens of `ErrorBoundary`: one for a failed render, one for
 * maintenance. Both use the same button label.
 */
import { text } from "@/foundation"

export const texts = {
  titleApp: text("shared.error-boundary.titleApp", "Hmm"),
  messageApp: text("shared.error-boundary.messageApp", "Something’s not right."),
  reloadApp: text("shared.error-boundary.reloadApp", "Reload App"),
  titleApi: text("shared.error-boundary.titleApi", "We'll be back soon!"),
  messageApi: text(
    "shared.error-boundary.messageApi",
    "Sorry for the inconvenience, our application is currently undergoing maintenance. Thank you for your patience.",
  ),
}
