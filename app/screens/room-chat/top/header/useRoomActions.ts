import { type RefObject, useMemo } from "react"
import { useApi, useApiWithState, useLatest, useToggleComments } from "@/data/hooks"
import { noop, RoomType } from "@/foundation"
import { closeGroup, leaveGroup } from "@/screens/room-admin"
import { useChat } from "../../ChatProvider"

/**
 * Leaves the room, closes it, and switches its comments. The actions keep their identity.
 *
 * @param isLeavingRoom set once the viewer leaves, so that the screen doesn't bring the room back
 */
export const useRoomActions = (isLeavingRoom: RefObject<boolean>) => {
  const leave = useApi("leaveRoom")
  const close = useApi("closeRoom")
  const toggle = useToggleComments()
  const getMySubscriptions = useApi("getMySubscriptions")
  const [getActiveProductPrices] = useApiWithState(useApi("getActiveProductPrices"))
  const latest = useLatest(useChat())

  return useMemo(
    () => ({
      leaveRoom: () => {
        const { room, viewer } = latest.current
        const leaveRoom = (left: { id: string }) => {
          isLeavingRoom.current = true
          return leave(left)
        }
        leaveGroup({ room, viewer, getMySubscriptions, leaveRoom })
      },
      closeRoom: () => {
        const { room, viewer } = latest.current
        const isOwner = room.creatorId === viewer.id
        const isChannel = room.type === RoomType.CHANNEL
        closeGroup(isOwner, getActiveProductPrices, room.id, room.name ?? "", close, isChannel)
      },
      toggleComment: () => {
        toggle({ id: latest.current.room.id }).catch(noop)
      },
    }),
    [leave, close, toggle, getMySubscriptions, getActiveProductPrices, latest, isLeavingRoom],
  )
}
