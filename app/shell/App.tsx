import { useEffect, useState } from "react"
import { noop, sleep } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { AlertHost } from "@/platform/dialogs"
import { ThemeProvider } from "@/ui"
import { ErrorBoundary } from "./errors"
import type { FirstScreen } from "./findFirstScreen"
import { IntlProvider } from "./IntlProvider"
import { NavigationProvider, preloadRoute } from "./router"

/** The root component. */
export const App = ({ firstScreen = "AppLoading", onLoadingFailure = noop }: AppProps) => {
  const [subscribers, setSubscribers] = useState<typeof import("./subscribers")>()
  const [isInMaintenance, setIsInMaintenance] = useState(false)
  useEffect(() => {
    const load = async () => {
      if (firstScreen === "AuthGreeting") {
        await sleep(GREETING_TIME)
        preloadRoute("AuthMethod").catch(ignoreUnreachable("load the sign-in in advance"))
      }
      return import("./subscribers")
    }
    load().then(setSubscribers, onLoadingFailure)
  }, [firstScreen, onLoadingFailure])
  return (
    <ThemeProvider>
      <IntlProvider>
        <ErrorBoundary shouldNotify isInMaintenance={isInMaintenance}>
          <NavigationProvider firstScreen={firstScreen} />
          {subscribers && <subscribers.ScreenSubscribers />}
        </ErrorBoundary>
        {subscribers && <subscribers.ServiceSubscribers onMaintenance={setIsInMaintenance} />}
        <AlertHost />
      </IntlProvider>
    </ThemeProvider>
  )
}

export type AppProps = {
  firstScreen?: FirstScreen
  /** Called if a part of the client can't be loaded. */
  onLoadingFailure?: (failure: unknown) => void
}

/**
 * In ms. Until the greeting has shown its button, which the code of the data layer would delay. The
 * button leads to `AuthMethod`.
 */
const GREETING_TIME = 700
