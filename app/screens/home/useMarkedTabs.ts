import { useEffect, useMemo, useState } from "react"
import { useApi, useHasUnreadMessages, useUpdater } from "@/data/hooks"
import type { Room } from "@/data/protocol"
import { noop } from "@/foundation"
import type { TabKey } from "./tabs"

/** The tabs with something new, and what to call when one is pressed. */
export const useMarkedTabs = (rooms: readonly Room[], routeKey: string | undefined) => {
  const hasUpdate = Boolean(useUpdater().updateAvailable)
  const [hasDiscoveries, setHasDiscoveries] = useState(false)
  const isNewDiscoveryRoomAppeared = useApi("isNewDiscoveryRoomAppeared")
  useEffect(() => {
    isNewDiscoveryRoomAppeared().then((isNew) => isNew && setHasDiscoveries(true), noop)
  }, [isNewDiscoveryRoomAppeared])

  // Unread messages count only while the screen was opened for something else than the rooms.
  const isOpenedElsewhere = Boolean(routeKey) && routeKey !== "Rooms"
  const roomIds = useMemo(
    // In an order that no new message changes.
    () => (isOpenedElsewhere ? rooms.map(({ id }) => id).sort() : []),
    [isOpenedElsewhere, rooms],
  )
  const hasUnread = useHasUnreadMessages(roomIds).data
  const [isUnreadSeen, setUnreadSeen] = useState(false)
  // biome-ignore lint/correctness/useExhaustiveDependencies: another answer is news again
  useEffect(() => setUnreadSeen(false), [hasUnread])

  const marked: TabKey[] = []
  if (hasUnread && !isUnreadSeen) marked.push("Rooms")
  if (hasDiscoveries) marked.push("Discovery")
  if (hasUpdate) marked.push("Settings")

  const unmark = (key: TabKey) => {
    if (key === "Rooms") setUnreadSeen(true)
    if (key === "Discovery") setHasDiscoveries(false)
  }
  return { marked, unmark }
}
