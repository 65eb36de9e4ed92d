export { AppointmentInvite, type AppointmentInviteProps } from "./AppointmentInvite"
export { getMemberName } from "./MemberLine"
