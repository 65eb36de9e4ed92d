export { AppointmentFormContainer } from "./AppointmentFormContainer"
