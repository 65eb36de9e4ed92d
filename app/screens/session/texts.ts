/*
 * Wording of the dialog in which askToTakeOver offers to continue in this tab.
 */
import { text } from "@/foundation"

export const texts = {
  otherTabTitle: text("shared.other-tab.title", "Open in another tab"),
  otherTabText: text("shared.other-tab.text", "Your account can be open in one tab at a time."),
  openHere: text("shared.other-tab.button", "Use here"),
}
