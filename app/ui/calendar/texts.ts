/*
 * Holds the texts of the calendar and the time picker, which calls its entries while rendering, as
 * in texts.hours().
 */
import { text } from "@/foundation"

export const texts = {
  previousMonth: text("calendar.previousMonth", "Previous month"),
  nextMonth: text("calendar.nextMonth", "Next month"),
  hours: text("timePicker.hours", "Hours"),
  minutes: text("timePicker.minutes", "Minutes"),
  cancelButton: text("appointment.appointment-time-picker.cancelButton", "Cancel"),
  applyButton: text("appointment.appointment-time-picker.applyButton", "Apply"),
}
