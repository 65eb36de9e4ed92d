export { RoomInfoScreen } from "./RoomInfoScreen"
