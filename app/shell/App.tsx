import { useEffect, useState } from "react"
import { noop, sleep } from "@/foundation"
import { AlertHost } from "@/platform/dialogs"
import { ThemeProvider } from "@/ui"
import { ErrorBoundary } from "./errors"
import type { FirstScreen } from "./findFirstScreen"
import { IntlProvider } from "./IntlProvider"
import { NavigationProvider } from "./router"

/** The root component. */
export const App = ({ firstScreen = "AppLoading", onLoadingFailure = noop }: AppProps) => {
  const [subscribers, setSubscribers] = useState<typeof import("./subscribers")>()
  const [isInMaintenance, setIsInMaintenance] = useState(false)
  useEffect(() => {
    const load = async () => {
      if (firstScreen === "AuthGreeting") await sleep(GREETING_TIME)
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
 * In ms. Lets the greeting finish its animations, which the subscribers would interrupt because they
 * need the whole data layer.
 */
const GREETING_TIME = 1200
