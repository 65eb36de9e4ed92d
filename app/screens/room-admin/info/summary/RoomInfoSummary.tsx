/*
 * Arranges the parts that describe a room and decides which of them the viewer gets. The right to
 * edit is worked out once and passed down, so that the parts agree on it. The members are synced
 * here, while each part sends its own changes, except for the categories, which are saved from
 * here.
 */
import { View } from "react-native"
import { useApi, useSyncUsers } from "@/data/hooks"
import { canDescribeRoom } from "@/data/permissions"
import type { Room, User } from "@/data/protocol"
import { failureAlert, isPelno, RoomType, UserType } from "@/foundation"
import { CategorySection, findCategories } from "../CategorySection"
import { RoomDescription } from "./RoomDescription"
import { RoomHeadline } from "./RoomHeadline"
import { RoomLinks } from "./RoomLinks"
import { RoomPeople } from "./RoomPeople"

/** Describes the room: picture, name, link, description, categories and members. */
export const RoomInfoSummary = ({ room, viewer }: RoomInfoSummaryProps) => {
  useSyncUsers({ roomId: room.id })
  const updateRoom = useApi("updateRoom")
  const isEditable = canDescribeRoom({ room, viewer })
  // Direct rooms show their links although they may not be opened. A closed group or channel shows
  // none, and guests don't get the links in any room.
  const isReachable = room.opened || room.type === RoomType.DIRECT
  return (
    <View testID="room_title_and_online">
      <RoomHeadline room={room} isEditable={isEditable} />
      {isReachable && viewer.type !== UserType.GUEST && (
        <RoomLinks room={room} viewer={viewer} isEditable={isEditable} />
      )}
      <RoomDescription room={room} isEditable={isEditable} />
      {isPelno && room.type !== RoomType.DIRECT && (
        <CategorySection
          chosen={findCategories(room.categories)}
          isEditable={isEditable}
          onChoose={(categories) => updateRoom({ id: room.id, categories }).catch(failureAlert)}
        />
      )}
      <RoomPeople room={room} viewer={viewer} />
    </View>
  )
}

/** The screen passes new objects after every change, so the rights of the viewer are up to date. */
export type RoomInfoSummaryProps = { room: Room; viewer: User }
