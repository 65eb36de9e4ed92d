import { useEffect, useMemo, useState } from "react"
import { useApi, useHasUnreadMessages } from "@/data/hooks"
import type { Room } from "@/data/protocol"
import { ignoreUnreachable } from "@/platform/analytics"
import { useUpdater } from "@/ui/hooks"
import type { TabKey } from "./tabs"

/** Returns the tabs with new content, and a function to call when a tab is pressed. */
export const useMarkedTabs = (
  rooms: readonly Room[],
  { selected, routeKey, isGuest }: MarkedTabsOptions,
) => {
  const hasUpdate = Boolean(useUpdater().updateAvailable)
  const [hasDiscoveries, setHasDiscoveries] = useState(false)
  // The rooms may also arrive while the tab is open.
  if (hasDiscoveries && selected === "Discovery") setHasDiscoveries(false)
  const isNewDiscoveryRoomAppeared = useApi("isNewDiscoveryRoomAppeared")
  useEffect(() => {
    isNewDiscoveryRoomAppeared(isGuest)
      .then((isNew) => isNew && setHasDiscoveries(true))
      .catch(ignoreUnreachable("look for new public rooms"))
  }, [isGuest, isNewDiscoveryRoomAppeared])

  // Unread messages mark the rooms only if the screen was opened for something else.
  const isOpenedElsewhere = Boolean(routeKey) && routeKey !== "Rooms"
  const roomIds = useMemo(
    // Sorted, so that a new message doesn't change the order.
    () => (isOpenedElsewhere ? rooms.map(({ id }) => id).sort() : []),
    [isOpenedElsewhere, rooms],
  )
  const hasUnread = useHasUnreadMessages(roomIds).data
  const [isUnreadSeen, setUnreadSeen] = useState(false)
  // biome-ignore lint/correctness/useExhaustiveDependencies: mark the tab again after each change
  useEffect(() => setUnreadSeen(false), [hasUnread])

  const marked: TabKey[] = []
  if (hasUnread && !isUnreadSeen) marked.push("Rooms")
  if (hasDiscoveries) marked.push("Discovery")
  if (hasUpdate) marked.push("Settings")

  const unmark = (key: TabKey) => {
    if (key === "Rooms") setUnreadSeen(true)
  }
  return { marked, unmark }
}

type MarkedTabsOptions = { selected: TabKey; routeKey: string | undefined; isGuest: boolean }
