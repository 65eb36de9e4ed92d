export { Animatable } from "./Animatable"
export { EmptyMessage } from "./EmptyMessage"
export { MemberRow as RenderedMembersListItem } from "./MemberRow"
export { MemberTile as RenderedMembersHorizontalListItem } from "./MemberTile"
export { ProgressBar } from "./ProgressBar"
export { SlideView } from "./SlideView"
export {
  membersListSwipeableConstants,
  SwipeableMemberRow as RenderedMembersListItemSwipeable,
} from "./SwipeableMemberRow"
export { Timer, type TimerProps } from "./Timer"
export { Wrapper } from "./Wrapper"
