import { type ComponentType, useEffect, useState } from "react"
import { errorAlert, errors } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { Navigation, useCloseScreen, useNavigation } from "@/platform/navigation"
import { registerServiceWorker } from "@/platform/serviceWorker/register"
import { restartForNewVersion } from "@/platform/updates"
import { AppLoadingScreen, LoadingScreen } from "@/ui"
import { useIsMounted, useLocale } from "@/ui/hooks"

type Load = () => Promise<ComponentType>

/**
 * Creates a component that loads the code of a screen on its first render, unless it has been
 * preloaded. With React's `lazy`, the loader would stay visible for another 300 ms.
 */
export const loadScreen =
  (load: Load): ComponentType =>
  () => {
    const [Screen, setScreen] = useState(() => loaded.get(load))
    const close = useCloseScreen()
    const isMounted = useIsMounted()
    const canGoBack = useNavigation()?.canGoBack()
    // For a screen that `Card` doesn't remount in a new language.
    useLocale()
    useEffect(() => {
      if (Screen) return
      const fail = async (failure: unknown) => {
        if ((await restartForNewVersion()) || !isMounted()) return
        // Without a network, for example, the user can go on with the screen below.
        if ((await Navigation.getRoutes()).length > 1) {
          close()
          errorAlert({ body: errors.somethingWentWrong() })
          return
        }
        setScreen(() => {
          throw failure
        })
      }
      preloadScreen(load).then((screen) => setScreen(() => screen), fail)
    }, [Screen, close, isMounted])
    useEffect(() => {
      if (Screen && Screen !== AppLoadingScreen)
        registerServiceWorker().catch(ignoreUnreachable("start the service worker"))
    }, [Screen])
    if (Screen) return <Screen />
    return canGoBack ? <LoadingScreen /> : <AppLoadingScreen />
  }

export const preloadScreen = async (load: Load): Promise<ComponentType> => {
  const screen = await load()
  loaded.set(load, screen)
  return screen
}

export const isLoaded = (load: Load): boolean => loaded.has(load)

const loaded = new Map<Load, ComponentType>()
