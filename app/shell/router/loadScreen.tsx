import { type ComponentType, useEffect, useState } from "react"
import { restartForMissingFile } from "@/platform/updates"
import { AppLoadingScreen } from "@/ui"

/**
 * A screen whose code is fetched when it is first drawn. React's own `lazy` would keep the screen
 * back for another 300 ms once the loader has been seen.
 */
export const loadScreen = (load: () => Promise<ComponentType>): ComponentType => {
  let loaded: ComponentType | undefined
  return () => {
    const [Screen, setScreen] = useState(() => loaded)
    useEffect(() => {
      if (Screen) return
      const show = (screen: ComponentType) => {
        loaded = screen
        setScreen(() => screen)
      }
      const fail = (failure: unknown) => {
        if (restartForMissingFile()) return
        setScreen(() => {
          throw failure
        })
      }
      load().then(show, fail)
    }, [Screen])
    return Screen ? <Screen /> : <AppLoadingScreen />
  }
}
