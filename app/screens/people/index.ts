export { BlockedUsers } from "./BlockedUsers"
export { DirectChatScreen } from "./DirectChatScreen"
export { PeopleScreen } from "./PeopleScreen"
export { RoomFriendsScreen } from "./RoomFriendsScreen"
