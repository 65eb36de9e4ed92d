// The older list of messages, rooms and members. Screens only use the header of its members.

export { directionType, listType } from "./chooseListRow"
export { List, type ListProps } from "./List"
export type { GroupsForwardMessageListItemProps } from "./RenderedGroupsForwardMessageListItem"
export { RenderedGroupsHorizontalListHeaderComponent } from "./RenderedGroupsHorizontalListHeaderComponent"
export { type GroupsListItemProps, RenderedGroupsListItem } from "./RenderedGroupsListItem"
export { RenderedMembersHorizontalListHeaderComponent } from "./RenderedMembersHorizontalListHeaderComponent"
export { RenderTopicNotificationListItem } from "./RenderTopicNotificationListItem"
