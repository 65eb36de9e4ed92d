/*
 * Collects the components that show a room in a list, together with the keys that their swipe
 * actions report.
 */
import { ForwardTargetRow } from "./ForwardTargetRow"
import { PublicRoomRow } from "./PublicRoomRow"
import { RoomRow } from "./RoomRow"
import { RoomTile } from "./RoomTile"
import { swipeableAction } from "./roomActions"

export const RoomsList = {
  VerticalListItem: RoomRow,
  HorizontalListItem: RoomTile,
  PublicRoomVerticalListItem: PublicRoomRow,
  ForwardMessageListItem: ForwardTargetRow,
  swipeableAction,
} as const
