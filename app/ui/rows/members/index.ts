export { MemberRow as RenderedMembersListItem } from "./MemberRow"
export { MemberTile as RenderedMembersHorizontalListItem } from "./MemberTile"
export {
  membersListSwipeableConstants,
  SwipeableMemberRow as RenderedMembersListItemSwipeable,
} from "./SwipeableMemberRow"
