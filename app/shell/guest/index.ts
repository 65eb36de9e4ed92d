export { GuestModal } from "./GuestModal"
