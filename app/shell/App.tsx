import { useEffect, useState } from "react"
import { noop } from "@/foundation"
import { AlertHost } from "@/platform/dialogs"
import { ThemeProvider } from "@/ui"
import { ErrorBoundary } from "./errors"
import { GuestModal } from "./guest"
import { IntlProvider } from "./IntlProvider"
import { applyLegacyStateMigration } from "./legacyState"
import { NavigationProvider } from "./router"
import {
  AuthSubscribe,
  EventSubscribe,
  LinkSubscribe,
  SessionSubscribe,
  StorageSubscribe,
  UpdateSubscribe,
} from "./subscribers"

/** The root component. Until it renders, the page shows a static picture of the first screen. */
export const App = () => {
  const [isReady, setIsReady] = useState(false)
  useEffect(() => {
    migration ??= applyLegacyStateMigration().catch(noop)
    migration.then(() => setIsReady(true))
  }, [])
  if (!isReady) return null
  return (
    <ThemeProvider>
      <IntlProvider>
        <ErrorBoundary shouldNotify>
          <GuestModal />
          <NavigationProvider />
          <AuthSubscribe />
          <EventSubscribe />
          <LinkSubscribe />
        </ErrorBoundary>
        <SessionSubscribe />
        <StorageSubscribe />
        <UpdateSubscribe />
        <AlertHost />
      </IntlProvider>
    </ThemeProvider>
  )
}

/** Runs only once per page load. */
let migration: Promise<void> | undefined
