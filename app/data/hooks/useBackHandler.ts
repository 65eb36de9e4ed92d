import { useCallback } from "react"
import {
  interceptBack,
  Navigation,
  useFocusEffect,
  useNavigation,
  useRouteParameters,
} from "@/platform/navigation"
import { useLatest } from "./useLatest"

/**
 * While the handler answers true, going back leaves the screen open. It is asked when the screen
 * gains the focus, when a watched value changes, and at each press.
 */
export const useBackHandler = (handler?: () => boolean, deps: readonly unknown[] = []): void => {
  const navigation = useNavigation()
  const { disableBackGesture } = useRouteParameters("Update")
  const latest = useLatest(handler)
  useFocusEffect(
    // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names some of them
    useCallback(() => {
      const isHandled = latest.current?.()
      if (isHandled !== disableBackGesture) {
        navigation?.setParams({ disableBackGesture: isHandled })
      }
      if (!isHandled) return undefined
      return interceptBack(() => {
        if (!latest.current?.()) Navigation.back()
      })
    }, [navigation, disableBackGesture, ...deps]),
  )
}
