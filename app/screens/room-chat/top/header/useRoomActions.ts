import { type RefObject, useMemo } from "react"
import { useToggleComments } from "@/data/hooks"
import { failureAlert } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { useRoomEndings } from "@/screens/room-admin"
import { useLatest } from "@/ui/hooks"
import { useChat } from "../../ChatProvider"

/**
 * The actions of the room's menu that depend on the chat. They keep their identity.
 *
 * @param isLeavingRoom set once the viewer leaves, so that the screen doesn't bring the room back
 */
export const useRoomActions = (isLeavingRoom: RefObject<boolean>) => {
  const { room, viewer } = useChat()
  const latest = useLatest(room)
  const toggle = useToggleComments()
  const onLeaving = () => {
    isLeavingRoom.current = true
  }
  const { leaveRoom, closeRoom } = useRoomEndings({ room, viewer, onLeaving })

  return useMemo(
    () => ({
      leaveRoom,
      closeRoom,
      search: () => {
        Navigation.setParams({ roomId: latest.current.id, isSearching: true, fullSearchValue: "" })
      },
      toggleComment: () => {
        toggle({ id: latest.current.id }).catch(failureAlert)
      },
    }),
    [leaveRoom, closeRoom, toggle, latest],
  )
}
