import { text } from "@/foundation"

/** The formatted titles of the tabs are only in the catalogs: `general.appointmentCalendar.ALL`, … */
export const texts = {
  appointment: text("general.appointment.headline", "Appointment"),
  emptyAppointment: text("general.appointmentCalendar.emptyAppointment", "No appointments yet"),
  allDay: text("appointmentCalendar.allDay", "All day"),
}
