import { NavigationRouteContext } from "@react-navigation/core"
import type { ComponentType } from "react"
import { Provider } from "react-redux"
import { store } from "@/data/hooks"
import { AlertHost } from "@/platform/dialogs"
import { render } from "./render"

/** One screen alone, with the parameters of its route. `Navigation` knows where it leads to. */
export const renderScreen = (Screen: ComponentType, params: object = {}): void =>
  render(
    <Provider store={store}>
      <NavigationRouteContext value={{ key: "", name: "", params }}>
        <Screen key={JSON.stringify(params)} />
      </NavigationRouteContext>
      <AlertHost />
    </Provider>,
  )
