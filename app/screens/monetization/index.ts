export { MonetizationRoomScreen } from "./MonetizationRoomScreen"
