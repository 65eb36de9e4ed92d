/*
 * Lists rooms on a profile in two variants that share Rooms and RoomRow. OwnRooms reads the
 * viewer's rooms from a hook and adds a publicity switch under each; PublicRooms fetches another
 * user's rooms whenever the screen gains focus. Rooms cuts the list to the first few until it is
 * expanded, and a tap on a row opens the chat.
 */
import { type ReactElement, useCallback, useState } from "react"
import { View } from "react-native"
import { useApi, useGetOwnRooms, useTogglePublicity } from "@/data/hooks"
import type { Room } from "@/data/protocol"
import type { PublicRoom } from "@/data/services"
import { alertFailure, common } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { Navigation, useFocusEffect } from "@/platform/navigation"
import { RoomsList, ShowMoreButton, type StyleBlocks, SwitchRow } from "@/ui"
import { ProfileSection } from "../ProfileSection"
import { texts } from "./texts"

/** The viewer's open rooms, who decides which of them the profile shows to others. */
export const OwnRooms = () => {
  const { data: rooms = [] } = useGetOwnRooms()
  const togglePublicity = useTogglePublicity()
  return (
    <Rooms>
      {rooms.map((room) => (
        <View key={room.id}>
          <RoomRow room={room} />
          <SwitchRow
            text={texts.togglePublicity()}
            value={room.isPublic}
            onChange={() => alertFailure(togglePublicity({ id: room.id }))}
          />
        </View>
      ))}
    </Rooms>
  )
}

/** The rooms that another user shows to everyone. */
export const PublicRooms = ({ userId }: { userId: string }) => {
  const [rooms, setRooms] = useState<readonly PublicRoom[]>([])
  const fetchPublicRooms = useApi("fetchPublicRooms")
  // useCallback keeps the effect the same between renders, so it runs again on a new focus or
  // user, not after each setRooms.
  useFocusEffect(
    useCallback(() => {
      // A failed fetch leaves the list as it was: empty at first, otherwise the rooms of the last
      // success.
      fetchPublicRooms({ id: userId })
        .then(setRooms)
        .catch(ignoreUnreachable("fetch the rooms of a person"))
      return undefined
    }, [userId, fetchPublicRooms]),
  )
  // Hides the headline too, both before the first answer and when there is nothing to show.
  if (!rooms.length) return null
  return (
    <Rooms>
      {rooms.map((room) => (
        <RoomRow key={room.id} room={room} />
      ))}
    </Rooms>
  )
}

/**
 * Needs an array of rows, as map returns, because it slices them. With 4 rows, 3 and the button
 * appear; with 3, all of them and no button.
 */
const Rooms = ({ children: rows }: { children: ReactElement[] }) => {
  const [isExpanded, setExpanded] = useState(false)
  return (
    <ProfileSection title={texts.headline()}>
      {isExpanded ? rows : rows.slice(0, SHORT)}
      {rows.length > SHORT && (
        <ShowMoreButton
          inverted={isExpanded}
          onPress={() => setExpanded(!isExpanded)}
          buttonStyle={blocks.more}
        />
      )}
    </ProfileSection>
  )
}

/**
 * A count of 5 is shown as 4. A missing count is taken as 1 and gives 0, and a count of 0 is kept
 * from becoming -1.
 */
const RoomRow = ({ room }: { room: Room | PublicRoom }) => (
  <RoomsList.PublicRoomVerticalListItem
    id={room.id}
    name={room.name}
    description={room.description || common.noDescription()}
    image={room.image}
    type={room.type}
    isPublic={room.isPublic}
    // Without the creator.
    membersCount={Math.max(0, (room.membersCount ?? 1) - 1)}
    onPressItem={openRoom}
  />
)

const openRoom = ({ id }: { id: string }) =>
  Navigation.push("RoomChat", { roomId: id, disableBackToRooms: true })

/** How many rooms are shown at first. */
const SHORT = 3

const blocks = { more: { marginHorizontal: 16 } } satisfies StyleBlocks
