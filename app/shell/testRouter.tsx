import { Provider } from "react-redux"
import { store } from "@/data/hooks"
import { AlertHost } from "@/platform/dialogs"
import { render } from "@/testing/render"
import { NavigationProvider } from "./router"

/** For browser tests: the screens of the client, without what leads from one to the next by itself. */
export const renderRouter = (): void =>
  render(
    <Provider store={store}>
      <NavigationProvider />
      <AlertHost />
    </Provider>,
  )
