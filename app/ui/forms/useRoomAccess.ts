import { useGetRoom, useGetViewer } from "@/data/hooks"
import type { InRoom } from "@/data/permissions"
import { useAccess } from "./useAccess"

/** Like `useAccess`, for a form that needs a permission in a room. Also closes if there is no such room. */
export const useRoomAccess = (roomId: string, isAllowed: (subject: InRoom) => boolean): boolean => {
  const { data: room, loading } = useGetRoom({ id: roomId })
  const { data: viewer } = useGetViewer()
  const isKnown = viewer && (room || !loading)
  return useAccess(isKnown ? Boolean(room && isAllowed({ room, viewer })) : undefined)
}
