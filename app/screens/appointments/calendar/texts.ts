import { text } from "@/foundation"

/** The titles of the tabs, such as `general.appointmentCalendar.ALL`, belong here too. */
export const texts = {
  appointment: text("general.appointment.headline", "Appointment"),
  emptyAppointment: text("general.appointmentCalendar.emptyAppointment", "No appointments yet"),
  allDay: text("appointmentCalendar.allDay", "All day"),
}
