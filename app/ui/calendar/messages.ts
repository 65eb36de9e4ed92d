/*
 * Holds the text entries for going to the previous and next month.
 */
import { text } from "@/foundation"

export const messages = {
  previousMonth: text("calendar.previousMonth", "Previous month"),
  nextMonth: text("calendar.nextMonth", "Next month"),
}
