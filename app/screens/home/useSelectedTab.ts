import { useLayoutEffect, useState } from "react"
import { dismissKeyboard } from "@/platform/keyboard"
import { Navigation, useRouteParameters, useScreenKey } from "@/platform/navigation"
import { useInterceptedBack } from "@/ui/hooks"
import type { Tab, TabKey } from "./tabs"

/** Returns the tab that was last selected by the user or by the route parameter `routeKey`. */
export const useSelectedTab = (tabs: readonly Tab[]) => {
  const { routeKey } = useRouteParameters("General")
  const screen = useScreenKey()
  const [chosen, choose] = useState<TabKey>(() => (last?.screen === screen && last?.tab) || "Rooms")
  useLayoutEffect(() => {
    last = { screen, tab: chosen }
  }, [screen, chosen])
  useLayoutEffect(() => {
    const requested = tabs.find(({ key }) => key === routeKey)
    if (requested) choose(requested.key)
  }, [tabs, routeKey])

  const select = (key: TabKey) => {
    dismissKeyboard()
    choose(key)
    if (routeKey) Navigation.setParams({ routeKey: undefined, appointmentId: undefined })
  }
  const selected = tabs.some(({ key }) => key === chosen) ? chosen : "Rooms"

  // Going back from another tab returns to the rooms first.
  useInterceptedBack(selected !== "Rooms", () => select("Rooms"))
  return { routeKey, selected, select }
}

/** A new language mounts the screen again, which must not lead to another tab. */
let last: { screen: string | undefined; tab: TabKey } | undefined
