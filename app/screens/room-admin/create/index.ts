export { RoomAddScreen } from "./RoomAddScreen"
