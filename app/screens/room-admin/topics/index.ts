export { RoomAddTopicScreen } from "./RoomAddTopicScreen"
export { RoomInactiveTopicsScreen } from "./RoomInactiveTopicsScreen"
export { RoomTopicsScreen } from "./RoomTopicsScreen"
