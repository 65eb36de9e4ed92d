export { ScreenSubscribers } from "./ScreenSubscribers"
export { ServiceSubscribers } from "./ServiceSubscribers"
