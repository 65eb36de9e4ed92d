import { useEffect } from "react"
import { useApi } from "@/data/hooks"
import type { Room } from "@/data/protocol"
import { noop, RoomType } from "@/foundation"

/**
 * Fetches the room's link in advance. Browsers open the share sheet only directly in the click
 * handler, so there is no time to fetch the link after the tap.
 */
export const useRoomLink = (room: Room | undefined): void => {
  const getRoomDeepLink = useApi("getRoomDeepLink")
  const { id, link, opened, type } = room ?? {}
  const isMissing = !link && (opened || type === RoomType.DIRECT)
  useEffect(() => {
    if (id && isMissing) getRoomDeepLink({ roomId: id }).catch(noop)
  }, [id, isMissing, getRoomDeepLink])
}
