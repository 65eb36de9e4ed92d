import { AlertHost } from "@/platform/dialogs"
import { render } from "@/testing/render"
import { NavigationProvider } from "./router"
import { SessionSubscribe } from "./subscribers/SessionSubscribe"

/** For browser tests: the screens of the client, without the automatic sign-in and its redirects. */
export const renderRouter = (): void =>
  render(
    <>
      <style>{COVERED_AT_ONCE}</style>
      <NavigationProvider />
      <SessionSubscribe />
      <AlertHost />
    </>,
  )

/**
 * A covered screen stays visible until the next one has arrived. A quick test would find its elements
 * instead of those of the next screen.
 */
const COVERED_AT_ONCE = "[role=main] { transition-duration: 0s !important }"
