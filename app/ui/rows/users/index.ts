/*
 * Collects the tile and the row of a user with their swipe keys, and exports `LiveUserRow`
 * separately.
 */
import { UserRow } from "./UserRow"
import { UserTile } from "./UserTile"
import { swipeableAction } from "./userActions"

export { LiveUserRow, type LiveUserRowProps } from "./LiveUserRow"

export const UsersList = {
  HorizontalListItem: UserTile,
  VerticalListItem: UserRow,
  swipeableAction,
} as const
