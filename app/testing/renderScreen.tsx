import { NavigationRouteContext } from "@react-navigation/core"
import type { ComponentType } from "react"
import { Provider } from "react-redux"
import { store } from "@/data/hooks"
import { AlertHost } from "@/platform/dialogs"
import { render } from "./render"

/**
 * Renders a single screen with the parameters of its route. Tests can spy on `Navigation` to see
 * which screens it opens.
 */
export const renderScreen = (Screen: ComponentType, params: object = {}): void =>
  render(
    <Provider store={store}>
      <NavigationRouteContext value={{ key: "", name: "", params }}>
        <Screen key={JSON.stringify(params)} />
      </NavigationRouteContext>
      <AlertHost />
    </Provider>,
  )
