export { AppointmentFormContainer } from "./AppointmentFormContainer"
export type { AppointmentFormValues } from "./appointmentValues"
