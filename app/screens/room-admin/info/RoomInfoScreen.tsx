/*
 * Turns the room id from the route into either the room's full page or a page for an unknown room.
 * The outer component syncs and reads the data, and mounts the inner one once both room and viewer
 * exist, so the inner hooks can rely on them. One pair of leave and close functions is created
 * there and shared by the header menu and the settings rows. People picked on the screen for
 * adding members come back as route parameters and are invited from here.
 */
import { useGetRoom, useGetViewer, useSyncRoom } from "@/data/hooks"
import { getRoles } from "@/data/permissions"
import type { Room, User } from "@/data/protocol"
import { common, RoomType } from "@/foundation"
import { useRouteParameters } from "@/platform/navigation"
import { FloatingBanner, SettingsScreen, useBanner } from "@/ui"
import { useRoomEndings } from "../endings/useRoomEndings"
import { describeInvitation, withLink } from "../sharing/shareRoom"
import { useChosenPeople } from "../sharing/useChosenPeople"
import { writeInvitation } from "../sharing/writeInvitation"
import { UnknownRoom } from "../UnknownRoom"
import { RoomMenuButton } from "./RoomMenuButton"
import { RoomSettings } from "./RoomSettings"
import { RoomInfoSummary } from "./summary/RoomInfoSummary"
import { texts } from "./texts"

/** Shows a room to its members, and to people who are about to join it. */
export const RoomInfoScreen = () => {
  const { roomId } = useRouteParameters("RoomInfo")
  useSyncRoom({ id: roomId })
  const { data: room, loading } = useGetRoom({ id: roomId })
  const { data: viewer } = useGetViewer()
  // With the viewer still missing, even a loaded room takes the fallback below. Its headline says
  // "group" whatever the room is, because the type can't be read without the room.
  if (room && viewer) return <RoomInfo room={room} viewer={viewer} />
  return (
    <SettingsScreen
      testID="room_info_screen"
      title={texts.headline({ type: common.group() })}
      loading={loading}
    >
      <UnknownRoom id={roomId} />
    </SettingsScreen>
  )
}

const RoomInfo = ({ room, viewer }: RoomInfoProps) => {
  const { leaveRoom, closeRoom, isPreparing } = useRoomEndings({ room, viewer })
  // Runs for peeked rooms too, as it doesn't depend on the settings being shown.
  const banner = useInvitations({ room, viewer })
  const type = room.type === RoomType.CHANNEL ? common.channel() : common.group()
  // The menu in the header is for the creator alone. The rows in the settings use their own
  // permission checks, so an admin who isn't the creator can still find some of these actions
  // there.
  const isCreator = getRoles({ room, viewer }).includes("creator")
  return (
    <SettingsScreen
      testID="room_info_screen"
      title={texts.headline({ type })}
      headerAction={
        isCreator && <RoomMenuButton room={room} leaveRoom={leaveRoom} closeRoom={closeRoom} />
      }
      banner={<FloatingBanner banner={banner} />}
    >
      <RoomInfoSummary room={room} viewer={viewer} />
      {!room.isPeeked && (
        <RoomSettings
          room={room}
          viewer={viewer}
          leaveRoom={leaveRoom}
          closeRoom={closeRoom}
          isPreparing={isPreparing}
        />
      )}
    </SettingsScreen>
  )
}

/** The objects are replaced after every change, so the viewer's permissions are up to date. */
type RoomInfoProps = { room: Room; viewer: User }

/**
 * Invites the people that the user has chosen on the screen for adding members. Returns a message
 * about it.
 */
const useInvitations = ({ room, viewer }: RoomInfoProps) => {
  const { users, recipients } = useRouteParameters("RoomInfo")
  const [banner, showBanner] = useBanner()
  useChosenPeople({
    users,
    recipients,
    roomId: room.id,
    // The invitation text contains the link, so it is written inside the callback that receives
    // the link.
    write: (phones) =>
      withLink(room, (link) => writeInvitation(describeInvitation(room, viewer, link), phones)),
    showBanner,
  })
  return banner
}
