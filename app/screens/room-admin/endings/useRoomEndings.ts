import { useMemo, useRef, useState } from "react"
import { useApi } from "@/data/hooks"
import type { Room, User } from "@/data/protocol"
import { noop } from "@/foundation"
import { useScreenFocus } from "@/platform/navigation"
import { useLatest } from "@/ui/hooks"
import { prepareClosing } from "./prepareClosing"
import { prepareLeaving } from "./prepareLeaving"

/**
 * Lets the viewer leave the room or close it for everybody. Both first ask the service whether
 * payments are in the way, and then the viewer for a confirmation. The functions keep their
 * identity.
 */
export const useRoomEndings = ({ room, viewer, onLeaving = noop }: RoomToEnd) => {
  const operations = {
    leaveRoom: useApi("leaveRoom"),
    closeRoom: useApi("closeRoom"),
    getMySubscriptions: useApi("getMySubscriptions"),
    getActiveProductPrices: useApi("getActiveProductPrices"),
  }
  const latest = useLatest({ ...operations, room, viewer, onLeaving })
  const { isFocused } = useScreenFocus()
  const isRunning = useRef(false)
  const [isPreparing, setIsPreparing] = useState(false)

  const actions = useMemo(() => {
    const start = async (prepare: () => Promise<() => void>) => {
      if (isRunning.current) return
      isRunning.current = true
      setIsPreparing(true)
      const ask = await prepare()
      isRunning.current = false
      setIsPreparing(false)
      // The viewer may have gone to another screen meanwhile.
      if (isFocused()) ask()
    }
    return {
      leaveRoom: () => start(() => prepareLeaving(latest.current)),
      closeRoom: () => start(() => prepareClosing(latest.current)),
    }
  }, [latest, isFocused])
  return { ...actions, isPreparing }
}

type RoomToEnd = {
  room: Room
  viewer: Pick<User, "id">
  /** Called when the viewer has confirmed that they want to leave the room. */
  onLeaving?: () => void
}
