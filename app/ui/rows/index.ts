export { describeLastMessage } from "./describeLastMessage"
export { InvitationsList } from "./invitations"
export { LastMessage, type LastMessageProps } from "./LastMessage"
export {
  membersListSwipeableConstants,
  RenderedMembersHorizontalListItem,
  RenderedMembersListItem,
  RenderedMembersListItemSwipeable,
} from "./members"
export { RenderedSeparator } from "./RenderedSeparator"
export { ReactionsList } from "./reactions"
export { RoomsList } from "./rooms"
export { ForwardMessageHeader } from "./rooms/ForwardMessageHeader"
export { RoomAvatar } from "./rooms/RoomAvatar"
export { RoomName } from "./rooms/RoomName"
export { roomActions } from "./rooms/roomActions"
export { reporting } from "./swipeButton"
export { TopicsList } from "./topics"
export { useMessageTime, useToday } from "./useMessageTime"
export { LiveUserRow, type LiveUserRowProps, UsersList } from "./users"
