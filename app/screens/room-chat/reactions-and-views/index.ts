export { RoomMessageReactionsScreen } from "./RoomMessageReactionsScreen"
export { RoomMessageViewsScreen } from "./RoomMessageViewsScreen"
