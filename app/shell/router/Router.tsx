import { createNavigatorFactory, StackRouter, useNavigationBuilder } from "@react-navigation/core"
import { useEffect, useRef, useSyncExternalStore } from "react"
import { noop } from "@/foundation"
import { whenPainted } from "@/platform/animations"
import { keepParameters, type RouteName, showAddress } from "@/platform/navigation"
import { Card } from "./Card"
import { addressOf } from "./links"
import { loadScreen } from "./loadScreen"
import { preloadRoute } from "./preloadRoute"
import { layerOf, type Route, routes } from "./routes"

/** Renders the open screens on top of each other. Covered screens stay mounted. */
export const Router = ({ firstScreen = "AppLoading" }: { firstScreen?: RouteName }) => {
  const { state, descriptors, NavigationContent } = useNavigationBuilder(StackRouter, {
    initialRouteName: firstScreen,
    children: screens,
  })
  const { routes: open } = state
  const before = useRef(open.length)
  const isOpening = open.length > before.current
  const shownCount = Math.min(open.length, useSyncExternalStore(followLimit, getLimit))

  useEffect(() => {
    before.current = open.length
    // The browser takes a while to change the address, so show the screen first.
    return whenPainted(() => {
      const address = addressOf(open)
      if (address) {
        showAddress(address)
        const kept = open.findLast(({ name }) => (routes as Record<string, Route>)[name]?.isKept)
        keepParameters(kept && { routeName: kept.name, parameters: kept.params })
      }
      for (const resolve of waiting.splice(0)) resolve()
    })
  }, [open])

  usePreloadedChat(open.at(-1)?.name === "General")

  return (
    <NavigationContent>
      {open.map(({ key, name, params }, place) => (
        <Card
          key={key}
          screen={key}
          isFirst={place === 0}
          isCovered={place < open.length - 1}
          look={place < shownCount - 1 ? "covered" : place < shownCount ? "shown" : "closed"}
          entrance={isOpening ? (layerOf(name) > 0 ? "below" : "side") : undefined}
          holdsBack={Boolean((params as { disableBackGesture?: boolean })?.disableBackGesture)}
        >
          {descriptors[key]?.render()}
        </Card>
      ))}
    </NavigationContent>
  )
}

/** Users usually open a room next, so load the code in advance. */
const usePreloadedChat = (isHome: boolean): void => {
  useEffect(() => {
    if (!isHome) return
    const timer = setTimeout(() => preloadRoute("RoomChat").catch(noop), 1000)
    return () => clearTimeout(timer)
  }, [isHome])
}

/** Shows only so many screens, from the bottom, as if the others were closed. */
export const showOnly = (count: number | undefined): void => {
  limit = count ?? Number.POSITIVE_INFINITY
  onLimit?.()
}

let limit = Number.POSITIVE_INFINITY
let onLimit: (() => void) | undefined
const getLimit = () => limit
const followLimit = (listener: () => void) => {
  onLimit = listener
  return () => {
    onLimit = undefined
  }
}

/** Resolves after the next change of the screens has been painted. */
export const whenDrawn = (): Promise<void> => new Promise((resolve) => waiting.push(resolve))

const waiting: (() => void)[] = []

const { Screen } = createNavigatorFactory(() => null)()

const screens = Object.entries(routes as Record<string, Route>).map(([name, route]) => (
  <Screen key={name} name={name} component={loadScreen(route.screen)} />
))
