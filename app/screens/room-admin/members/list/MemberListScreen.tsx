import { hasNewDetails, useGetRoom, useGetViewer, useSyncRoom } from "@/data/hooks"
import { useRouteParameters } from "@/platform/navigation"
import { SettingsScreen } from "@/ui"
import { UnknownRoom } from "../../UnknownRoom"
import { texts } from "../texts"
import { MemberList } from "./MemberList"

/** The members of a room by their roles. The creator can change the roles and ban members. */
export const MemberListScreen = () => {
  const { roomId } = useRouteParameters("RoomMemberList")
  useSyncRoom({ id: roomId })
  const { data: room, loading } = useGetRoom({ id: roomId }, hasNewDetails)
  const { data: viewer } = useGetViewer()
  return (
    <SettingsScreen
      testID="members_list"
      title={texts.headline()}
      loading={!room && loading}
      isScrolling={false}
    >
      {room && viewer ? <MemberList room={room} viewer={viewer} /> : <UnknownRoom id={roomId} />}
    </SettingsScreen>
  )
}
