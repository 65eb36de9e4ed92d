/*
 * Connects the viewer, the rooms and the selected tab, and passes them to the header, the
 * swipeable scenes and the tab bar. Swipes and presses both end in `open`, which removes the tab's
 * mark and changes the selection. The header reaches the discovery tab through a ref, because the
 * two are siblings. A loader covers everything until there are rooms or the first wait is over.
 */
import { useCallback, useEffect, useMemo, useRef, useState } from "react"
import { modalSlice, useApi, useGetRooms, useGetViewer } from "@/data/hooks"
import type { Room } from "@/data/protocol"
import { isYulp, UserType } from "@/foundation"
import { reporting } from "@/platform/analytics"
import { type DiscoveryHandle, DiscoveryScreen } from "@/screens/discovery"
import { Earnings } from "@/screens/earnings"
import { Settings } from "@/screens/settings"
import { Screen } from "@/ui"
import { Header } from "./Header"
import { isOwnRoom } from "./isOwnRoom"
import { RoomsContainer } from "./rooms"
import { Scenes } from "./Scenes"
import { TabBar } from "./TabBar"
import { getVisibleTabs, type TabKey } from "./tabs"
import { useMarkedTabs } from "./useMarkedTabs"
import { useSelectedTab } from "./useSelectedTab"
import { waitForEntities } from "./waitForEntities"

/** The home screen, with its tabs below a common header. */
export const General = () => {
  const viewer = useGetViewer().data
  const isGuest = viewer?.type === UserType.GUEST
  const { data: rooms = NO_ROOMS } = useGetRooms(LISTED_ROOMS)
  const isLoading = useFirstRooms(rooms)
  const hasOwnRoom = rooms.some((room) => isOwnRoom(room, viewer?.id))
  const tabs = useMemo(() => getVisibleTabs(viewer?.type), [viewer?.type])
  const { routeKey, selected, select } = useSelectedTab(tabs)
  const { marked, unmark } = useMarkedTabs(rooms, { selected, routeKey, isGuest })
  useGuestReminder(isGuest)

  // Stays `null` until the discovery tab is first rendered, so the three handlers do nothing
  // before that. `useCallback` keeps them identical between renders, which lets the memoized
  // header skip renders.
  const discovery = useRef<DiscoveryHandle>(null)
  const goToCategories = useCallback(() => discovery.current?.gotToCategories(), [])
  const search = useCallback(() => discovery.current?.search(), [])
  const clearSelection = useCallback(() => discovery.current?.clearSelection(), [])

  const open = (key: TabKey) => {
    unmark(key)
    // Pressing the selected tab again still removes its mark, but doesn't select it a second time.
    if (key !== selected) select(key)
  }
  const renderScene = (key: TabKey) => {
    if (key === "Rooms") return <RoomsContainer hasOwnRoom={hasOwnRoom} rooms={rooms} />
    if (key === "Discovery")
      return <DiscoveryScreen ref={discovery} isGuest={isGuest} focused={selected === key} />
    if (key === "Earnings") return <Earnings viewer={viewer} focused={selected === key} />
    return <Settings />
  }
  return (
    <Screen loading={isLoading} statusBarBackgroundColor={COLORS.background} testID="home_screen">
      <Header
        type={selected}
        backgroundColor={COLORS.background}
        textColor={COLORS.text}
        goToCategories={goToCategories}
        search={search}
        clearSelection={clearSelection}
      />
      <Scenes tabs={tabs} selected={selected} onSelect={open} renderScene={renderScene} />
      <TabBar tabs={tabs} selected={selected} marked={marked} onPress={open} />
    </Screen>
  )
}

/**
 * A new `[]` in each render would look like a changed list to hooks that compare `rooms` by
 * identity.
 */
const NO_ROOMS: readonly Room[] = []
/**
 * Shared by the query and the wait for the first rooms, so that both ask for the same list.
 */
const LISTED_ROOMS = { withNotificationChannel: true }

const COLORS = isYulp
  ? { background: "$primaryColor", text: "#fff" }
  : { background: "$headerColor", text: "$toolbarColor" }

/**
 * In a new session, the first rooms arrive after a moment. Until then, show a loader instead of an
 * empty list.
 */
const useFirstRooms = (rooms: readonly Room[]): boolean => {
  const getRooms = useApi("getRooms")
  const [hasWaited, setHasWaited] = useState(false)
  useEffect(() => {
    // The failure is caught before `then`, so a failed wait is reported and also ends the loader.
    // Otherwise, a user without rooms would see it forever.
    const wait = async () => waitForEntities(getRooms(LISTED_ROOMS)[0], 10)
    wait()
      .catch(reporting("wait for the first rooms"))
      .then(() => setHasWaited(true))
  }, [getRooms])
  return !rooms.length && !hasWaited
}

/** Gives guests some time to look around before they are asked to register. */
const useGuestReminder = (isGuest: boolean): void => {
  // While the viewer is still loading, `isGuest` is false. The effect runs again once the viewer
  // turns out to be a guest.
  useEffect(() => {
    if (isGuest) modalSlice.hideWithNextFireTimeout()
  }, [isGuest])
}
