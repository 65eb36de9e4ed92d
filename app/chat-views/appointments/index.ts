export { AppointmentInvite, type AppointmentInviteProps } from "./AppointmentInvite"
