import {
  NavigationContext,
  type NavigationProp,
  NavigationRouteContext,
  type ParamListBase,
} from "@react-navigation/core"
import { useCallback, useContext, useLayoutEffect, useMemo, useSyncExternalStore } from "react"
import { Navigation, type RouteName, type Routes } from "./Navigation"

export { useNavigationState } from "@react-navigation/core"

// Hooks for components inside a screen. Components outside of all screens, such as a dialog of the
// whole application, have no navigation and always count as focused.

type ScreenNavigation = NavigationProp<ParamListBase>

export const useNavigation = (): ScreenNavigation | undefined => useContext(NavigationContext)

/**
 * The parameters of the current screen. `_route` only determines their type: pass the screen's own
 * route, or one of them if it has several.
 */
export const useRouteParameters = <Name extends RouteName>(_route: Name): Routes[Name] =>
  (useContext(NavigationRouteContext)?.params ?? NONE) as Routes[Name]

const NONE = {}

/** Identifies the open screen, also if several of the same route are open. */
export const useScreenKey = (): string | undefined => useContext(NavigationRouteContext)?.key

/**
 * Returns a function that closes the screen when its work is done. Unlike `Navigation.back`, it
 * closes no other screen if the user has gone back or opened one in the meantime.
 */
export const useCloseScreen = (): (() => Promise<unknown>) => {
  const key = useScreenKey()
  return useCallback(() => Navigation.close(key), [key])
}

type ScreenFocus = {
  isFocused: () => boolean
  /**
   * Calls the listener when the screen gains or loses the focus, until the returned function is
   * called.
   */
  follow: (listener: (isFocused: boolean) => void) => () => void
}

/** For components that use the focus but shouldn't render again when it changes. */
export const useScreenFocus = (): ScreenFocus => {
  const navigation = useNavigation()
  const key = useScreenKey()
  return useMemo(() => (navigation ? focusOf(navigation, key) : ALWAYS), [navigation, key])
}

export const useIsFocused = (): boolean => {
  const { follow, isFocused } = useScreenFocus()
  return useSyncExternalStore(follow, isFocused)
}

/**
 * Runs the effect whenever the screen gains the focus, and when the effect itself changes. The
 * function that it returns is called before the next run, and when the screen loses the focus.
 */
export const useFocusEffect = (effect: () => undefined | (() => void)): void => {
  const focus = useScreenFocus()
  useLayoutEffect(() => {
    let undo = focus.isFocused() ? effect() : undefined
    const unfollow = focus.follow((isFocused) => {
      undo?.()
      undo = isFocused ? effect() : undefined
    })
    return () => {
      unfollow()
      undo?.()
    }
  }, [effect, focus])
}

const ALWAYS: ScreenFocus = { isFocused: () => true, follow: () => () => {} }

const focusOf = (navigation: ScreenNavigation, key?: string): ScreenFocus => ({
  isFocused: () => navigation.isFocused() && !Navigation.isClosing(key),
  follow: (listener) => {
    // The router also sends an event for the focus that the screen already had when it was opened.
    let known = navigation.isFocused()
    const tell = (isFocused: boolean) => () => {
      if (isFocused === known) return
      known = isFocused
      listener(isFocused)
    }
    const unfollow = [
      navigation.addListener("focus", tell(true)),
      navigation.addListener("blur", tell(false)),
    ]
    return () => {
      for (const end of unfollow) end()
    }
  },
})
