/*
 * Holds the wording of the report screen. The names that end in `Option` must match the keys of
 * the screen's reasons, because the screen finds the label of a reason by its name.
 */
import { text } from "@/foundation"

export const texts = {
  inputPlaceholder: text("rooms.report-screen.inputPlaceholder", "Describe the problem"),
  spamOption: text("rooms.report-screen.spamOption", "Suspicious / Spam"),
  abusiveOption: text("rooms.report-screen.abusiveOption", "Abusive or harmful"),
  violationOption: text("rooms.report-screen.violationOption", "Violation of community rules"),
  otherOption: text("rooms.report-screen.otherOption", "Other"),
  explanatoryText: text(
    "rooms.report-screen.explanatoryText",
    "Help us understand what the problem is. What is wrong with this post?",
  ),
  submit: text("rooms.report-screen.submit", "Submit"),
  reportMessage: text("rooms.report-screen-message.title", "Report a Message"),
  reportGroup: text("rooms.report-screen-group.title", "Report a Group"),
}
