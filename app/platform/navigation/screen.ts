import {
  NavigationContext,
  type NavigationProp,
  NavigationRouteContext,
  type ParamListBase,
} from "@react-navigation/core"
import { useContext, useLayoutEffect, useMemo, useSyncExternalStore } from "react"
import type { RouteName, Routes } from "./Navigation"

export { useNavigationState } from "@react-navigation/core"

// What a component can ask of the screen that it stands in. What stands beside the screens, such as
// a dialog of the whole application, has no navigation and always the focus.

type ScreenNavigation = NavigationProp<ParamListBase>

export const useNavigation = (): ScreenNavigation | undefined => useContext(NavigationContext)

/**
 * The parameters that the current screen was opened with. `route` only gives them their types: a
 * screen names its own route, or one of them if it has several.
 */
export const useRouteParameters = <Name extends RouteName>(_route: Name): Routes[Name] =>
  (useContext(NavigationRouteContext)?.params ?? NONE) as Routes[Name]

const NONE = {}

type ScreenFocus = {
  isFocused: () => boolean
  /** Tells when the screen gains or loses the focus, until the returned function is called. */
  follow: (listener: (isFocused: boolean) => void) => () => void
}

/** For those who need to know of the focus without being drawn again for it. */
export const useScreenFocus = (): ScreenFocus => {
  const navigation = useNavigation()
  return useMemo(() => (navigation ? focusOf(navigation) : ALWAYS), [navigation])
}

export const useIsFocused = (): boolean => {
  const { follow, isFocused } = useScreenFocus()
  return useSyncExternalStore(follow, isFocused)
}

/**
 * Runs the effect whenever the screen gains the focus, and also when the effect is another than
 * before. What it returns undoes it, at the latest when the screen loses the focus.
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

const focusOf = (navigation: ScreenNavigation): ScreenFocus => ({
  isFocused: () => navigation.isFocused(),
  follow: (listener) => {
    // The router also tells of the focus that a screen was opened with.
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
