import { AlertHost } from "@/platform/dialogs"
import { render } from "@/testing/render"
import { NavigationProvider } from "./router"
import { SessionSubscribe } from "./subscribers/SessionSubscribe"

/** For browser tests: the screens of the client, without the automatic sign-in and its redirects. */
export const renderRouter = (): void =>
  render(
    <>
      <NavigationProvider />
      <SessionSubscribe />
      <AlertHost />
    </>,
  )
