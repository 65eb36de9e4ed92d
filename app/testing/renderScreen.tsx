import { NavigationRouteContext } from "@react-navigation/core"
import type { ComponentType } from "react"
import { AlertHost } from "@/platform/dialogs"
import { render } from "./render"

/**
 * Renders a single screen with the parameters of its route. Tests can spy on `Navigation` to see
 * which screens it opens.
 */
export const renderScreen = (Screen: ComponentType, params: object = {}): void =>
  render(
    <>
      <NavigationRouteContext value={{ key: "", name: "", params }}>
        <Screen key={JSON.stringify(params)} />
      </NavigationRouteContext>
      <AlertHost />
    </>,
  )
