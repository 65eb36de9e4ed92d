import { useMemo } from "react"
import { useApi, useApiWithState, useLatest, useToggleComments } from "@/data/hooks"
import { noop } from "@/foundation"
import { closeGroup, leaveGroup } from "@/screens/room-admin"
import type { HeaderProps } from "./Header"

/** How the room is left, closed, and opened to comments. The actions keep their identity. */
export const useRoomActions = (
  header: Pick<HeaderProps, "room" | "viewer" | "isChannel" | "isLeavingRoom">,
) => {
  const leave = useApi("leaveRoom")
  const close = useApi("closeRoom")
  const toggle = useToggleComments()
  const getMySubscriptions = useApi("getMySubscriptions")
  const [getActiveProductPrices] = useApiWithState(useApi("getActiveProductPrices"))
  const latest = useLatest(header)

  return useMemo(
    () => ({
      leaveRoom: () => {
        const { room, viewer, isLeavingRoom } = latest.current
        const leaveRoom = (left: { id: string }) => {
          isLeavingRoom.current = true
          return leave(left)
        }
        leaveGroup({ room, viewer, getMySubscriptions, leaveRoom })
      },
      closeRoom: () => {
        const { room, viewer, isChannel } = latest.current
        const isOwner = room.creatorId === viewer.id
        closeGroup(isOwner, getActiveProductPrices, room.id, room.name ?? "", close, isChannel)
      },
      toggleComment: () => {
        toggle({ id: latest.current.room.id }).catch(noop)
      },
    }),
    [leave, close, toggle, getMySubscriptions, getActiveProductPrices, latest],
  )
}
