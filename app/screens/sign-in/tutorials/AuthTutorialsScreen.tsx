/*
 * Shows the tutorial named by the route, or goes back if there is none of that name. Closing it
 * leads to the redirect route if one is given, and otherwise to the previous screen.
 */
import { useEffect } from "react"
import { Navigation, useRouteParameters } from "@/platform/navigation"
import { Screen } from "@/ui"
import { Welcome1 } from "./Welcome1"

/** Shows users from a campaign what to expect, before they sign in. */
export const AuthTutorialsScreen = () => {
  const {
    tutorial: name = "Welcome1",
    redirectRoute,
    redirectRouteParams,
  } = useRouteParameters("AuthTutorials")
  // Ignores inherited keys, as a plain lookup of "constructor" would yield a function that isn't a
  // tutorial.
  const Tutorial = Object.hasOwn(tutorials, name)
    ? tutorials[name as keyof typeof tutorials]
    : undefined
  useEffect(() => {
    if (!Tutorial) Navigation.back()
  }, [Tutorial])
  const close = () =>
    redirectRoute ? Navigation.navigate(redirectRoute, redirectRouteParams) : Navigation.back()
  return (
    Tutorial && (
      <Screen testID="auth_tutorials_screen">
        <Tutorial onClose={close} />
      </Screen>
    )
  )
}

const tutorials = { Welcome1 }
