import { useCallback } from "react"
import {
  interceptBack,
  Navigation,
  useFocusEffect,
  useNavigation,
  useRouteParameters,
  useScreenKey,
} from "@/platform/navigation"
import { useLatest } from "./useLatest"

/**
 * While the handler returns true, going back doesn't close the screen. The handler is called when
 * the screen gets the focus, when a dependency changes, and each time the user goes back.
 */
export const useBackHandler = (handler?: () => boolean, deps: readonly unknown[] = []): void => {
  const navigation = useNavigation()
  const { disableBackGesture } = useRouteParameters("Update")
  const latest = useLatest(handler)
  const screen = useScreenKey()
  useFocusEffect(
    // biome-ignore lint/correctness/useExhaustiveDependencies: the caller adds dependencies
    useCallback(() => {
      const isHandled = latest.current?.()
      if (isHandled !== disableBackGesture) {
        navigation?.setParams({ disableBackGesture: isHandled })
      }
      if (!isHandled) return undefined
      return interceptBack(
        () => {
          if (!latest.current?.()) Navigation.back()
        },
        "content",
        screen,
      )
    }, [navigation, disableBackGesture, screen, ...deps]),
  )
}
