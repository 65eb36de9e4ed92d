export { Earnings } from "./Earnings"
export { AppointmentTutorial } from "./tutorials"
