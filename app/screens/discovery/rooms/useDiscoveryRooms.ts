import { useCallback, useEffect, useMemo, useState } from "react"
import { useApi, useGetUsers } from "@/data/hooks"
import type { DiscoverableRoom } from "@/data/services"
import { hasOtherRecords } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"

/**
 * Loads the rooms to discover when the tab is first selected. If that fails, it is tried again when
 * the user returns to the tab, and by `reload`.
 */
export const useDiscoveryRooms = ({ isGuest, focused }: { isGuest: boolean; focused: boolean }) => {
  const [rooms, setRooms] = useState<readonly DiscoverableRoom[]>()
  const [hasFailed, setFailed] = useState(false)
  const syncDiscoverRooms = useApi("syncDiscoverRooms")
  const fetchDiscoverRooms = useApi("fetchDiscoverRooms")
  const getUsers = useApi("getUsers")

  const load = useCallback(async () => {
    setFailed(false)
    try {
      await syncDiscoverRooms(isGuest)
      const loaded = await fetchDiscoverRooms()
      // The cards would change their height if the friends appeared later.
      await getUsers({ ids: friendIdsOf(loaded) })[1]?.().catch(
        ignoreUnreachable("fetch the friends in the public rooms"),
      )
      setRooms(loaded)
    } catch (error) {
      ignoreUnreachable("fetch the public rooms")(error)
      setFailed(true)
    }
  }, [isGuest, syncDiscoverRooms, fetchDiscoverRooms, getUsers])

  const isMissing = focused && !rooms
  useEffect(() => {
    if (isMissing) load()
  }, [isMissing, load])

  const ids = useMemo(() => friendIdsOf(rooms), [rooms])
  const { data: friends } = useGetUsers({ ids }, hasOtherRecords)
  return { rooms, friends, hasFailed, reload: load }
}

/** The ids of the members whom the viewer follows, without duplicates. */
const friendIdsOf = (rooms: readonly DiscoverableRoom[] = []): string[] => [
  ...new Set(rooms.flatMap(({ followings }) => followings ?? []).filter((id) => id !== null)),
]
