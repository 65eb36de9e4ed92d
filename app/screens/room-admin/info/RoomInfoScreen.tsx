import { useGetRoom, useGetViewer, useLocale, useRouteParameters, useSyncRoom } from "@/data/hooks"
import { common, RoomType } from "@/foundation"
import { EmptyMessage, SettingsScreen } from "@/ui"
import { messages } from "./messages"
import { RoomInfoSummary } from "./summary/RoomInfoSummary"

/** Shows a room to its members, and to people who are about to join it. */
export const RoomInfoScreen = () => {
  useLocale()
  const { roomId } = useRouteParameters("RoomInfo")
  useSyncRoom({ id: roomId })
  const { data: room, loading } = useGetRoom({ id: roomId })
  const { data: viewer } = useGetViewer()
  const type = room?.type === RoomType.CHANNEL ? common.channel() : common.group()
  return (
    <SettingsScreen
      testID="room_info_screen"
      title={messages.headline({ type })}
      loading={!room && loading}
    >
      {room && viewer ? (
        <RoomInfoSummary room={room} viewer={viewer} />
      ) : (
        <EmptyMessage>{messages.emptyWarn()}</EmptyMessage>
      )}
    </SettingsScreen>
  )
}
