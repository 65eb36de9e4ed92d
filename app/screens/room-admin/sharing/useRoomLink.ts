import { useEffect } from "react"
import { useApi } from "@/data/hooks"
import type { Room } from "@/data/protocol"
import { RoomType } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"

/**
 * Fetches the room's link in advance. Browsers open the share sheet only directly in the click
 * handler, so there is no time to fetch the link after the tap.
 */
export const useRoomLink = (room: Room | undefined): void => {
  const getRoomDeepLink = useApi("getRoomDeepLink")
  const { id, link, opened, type } = room ?? {}
  const isMissing = !link && (opened || type === RoomType.DIRECT)
  useEffect(() => {
    if (id && isMissing)
      getRoomDeepLink({ roomId: id }).catch(ignoreUnreachable("fetch the link to a room"))
  }, [id, isMissing, getRoomDeepLink])
}
