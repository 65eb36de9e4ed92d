export { AppointmentCalendarScreen } from "./AppointmentCalendarScreen"
