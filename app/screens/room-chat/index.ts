export { RoomChatScreen } from "./RoomChatScreen"
