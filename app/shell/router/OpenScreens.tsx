import { createNavigatorFactory, StackRouter, useNavigationBuilder } from "@react-navigation/core"
import { useEffect, useRef, useState, useSyncExternalStore } from "react"
import { sleep } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { whenPainted } from "@/platform/animations"
import { keepParameters, type RouteName, showAddress } from "@/platform/navigation"
import { Card } from "./Card"
import { addressOf } from "./links"
import { isLoaded, loadScreen } from "./loadScreen"
import { preloadRoute } from "./preloadRoute"
import { layerOf, routes } from "./routes"

/** Renders the open screens on top of each other. Covered screens stay mounted. */
export const OpenScreens = ({ firstScreen = "AppLoading" }: { firstScreen?: RouteName }) => {
  const { state, descriptors, NavigationContent } = useNavigationBuilder(StackRouter, {
    initialRouteName: firstScreen,
    children: screens,
  })
  const { routes: open } = state
  const before = useRef(open.length)
  const isOpening = open.length > before.current
  const waiting = useWaitingScreen(open)
  const limit = useSyncExternalStore(followLimit, getLimit)
  const shownCount = Math.min(waiting ? open.length - 1 : open.length, limit)
  const lookOf = (key: string, place: number) => {
    if (place < shownCount) return place === shownCount - 1 ? "shown" : "covered"
    return key === waiting ? "waiting" : "closed"
  }

  useEffect(() => {
    before.current = open.length
    // The browser takes a while to change the address, so show the screen first.
    return whenPainted(() => {
      const address = addressOf(open)
      if (address) {
        showAddress(address)
        const kept = open.findLast(({ name }) => routes[name]?.isKept)
        keepParameters(kept && { routeName: kept.name, parameters: kept.params })
      }
      for (const resolve of unpainted.splice(0)) resolve()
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
          look={lookOf(key, place)}
          entrance={isOpening ? (layerOf(name) > 0 ? "below" : "side") : undefined}
          fillsWindow={routes[name]?.fillsWindow}
          holdsBack={Boolean((params as { disableBackGesture?: boolean })?.disableBackGesture)}
        >
          {descriptors[key]?.render()}
        </Card>
      ))}
    </NavigationContent>
  )
}

/**
 * Returns the key of a new screen whose code is still being loaded. Until then, the user sees the
 * screen below instead of a loader that disappears at once.
 */
const useWaitingScreen = (open: readonly { key: string; name: string }[]): string | undefined => {
  const { key, name } = open.at(-1)!
  const [last, setLast] = useState({ key, count: open.length, isWaiting: false })
  if (last.key !== key || last.count !== open.length) {
    const load = routes[name]?.screen
    const isNew = last.key !== key && open.length > last.count
    setLast({ key, count: open.length, isWaiting: isNew && Boolean(load && !isLoaded(load)) })
  }
  const waiting = last.isWaiting && last.key === key ? key : undefined
  useEffect(() => {
    if (!waiting) return
    const end = () => setLast((now) => (now.key === waiting ? { ...now, isWaiting: false } : now))
    Promise.race([preloadRoute(name as RouteName), sleep(LONGEST_WAIT)]).then(end, end)
  }, [waiting, name])
  return waiting
}

/** In ms. After that, a loader is better than a button that seems to do nothing. */
const LONGEST_WAIT = 300

/** Users usually open a room next, so load the code in advance. */
const usePreloadedChat = (isHome: boolean): void => {
  useEffect(() => {
    if (!isHome) return
    const timer = setTimeout(
      () => preloadRoute("RoomChat").catch(ignoreUnreachable("load the chat in advance")),
      1000,
    )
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
export const whenDrawn = (): Promise<void> => new Promise((resolve) => unpainted.push(resolve))

const unpainted: (() => void)[] = []

const { Screen } = createNavigatorFactory(() => null)()

const screens = Object.entries(routes).map(([name, route]) => (
  <Screen key={name} name={name} component={loadScreen(route.screen)} />
))
