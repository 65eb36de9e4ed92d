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
export { TopicsList } from "./topics"
export { useMessageTime, useToday } from "./useMessageTime"
export { UsersList } from "./users"
