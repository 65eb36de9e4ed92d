import { useEffect, useLayoutEffect, useState } from "react"
import { Keyboard } from "react-native"
import { useLatest, useRouteParameters } from "@/data/hooks"
import { interceptBack, Navigation } from "@/platform/navigation"
import type { Tab, TabKey } from "./tabs"

/** The tab that was chosen last, by the user or by who opened the screen with a `routeKey`. */
export const useSelectedTab = (tabs: readonly Tab[]) => {
  const { routeKey } = useRouteParameters("General")
  const [chosen, choose] = useState<TabKey>("Rooms")
  useLayoutEffect(() => {
    const wanted = tabs.find(({ key }) => key === routeKey)
    if (wanted) choose(wanted.key)
  }, [tabs, routeKey])

  const select = (key: TabKey) => {
    Keyboard.dismiss()
    choose(key)
    if (routeKey) Navigation.setParams({ routeKey: undefined, appointmentId: undefined })
  }
  const selected = tabs.some(({ key }) => key === chosen) ? chosen : "Rooms"

  // The way out of the client leads over the rooms.
  const latest = useLatest(select)
  const isElsewhere = selected !== "Rooms"
  useEffect(
    () => (isElsewhere ? interceptBack(() => latest.current("Rooms")) : undefined),
    [isElsewhere, latest],
  )
  return { routeKey, selected, select }
}
