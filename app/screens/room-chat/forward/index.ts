export { RoomForwardMessageScreen } from "./RoomForwardMessageScreen"
export { RoomForwardPatientScreen } from "./RoomForwardPatientScreen"
export { RoomForwardShareScreen } from "./RoomForwardShareScreen"
