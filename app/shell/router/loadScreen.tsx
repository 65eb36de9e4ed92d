import { type ComponentType, useEffect, useState } from "react"
import { restartForMissingFile } from "@/platform/updates"
import { AppLoadingScreen } from "@/ui"

type Load = () => Promise<ComponentType>

/**
 * A screen whose code is fetched when it is first drawn, if it wasn't before. React's own `lazy`
 * would keep the screen back for another 300 ms once the loader has been seen.
 */
export const loadScreen =
  (load: Load): ComponentType =>
  () => {
    const [Screen, setScreen] = useState(() => loaded.get(load))
    useEffect(() => {
      if (Screen) return
      const fail = (failure: unknown) => {
        if (restartForMissingFile()) return
        setScreen(() => {
          throw failure
        })
      }
      preloadScreen(load).then((screen) => setScreen(() => screen), fail)
    }, [Screen])
    return Screen ? <Screen /> : <AppLoadingScreen />
  }

export const preloadScreen = async (load: Load): Promise<ComponentType> => {
  const screen = await load()
  loaded.set(load, screen)
  return screen
}

const loaded = new Map<Load, ComponentType>()
