import { useEffect, useState } from "react"
import { useApi } from "@/data/hooks"
import { EventTypes, errorAlert, errors, openUniversalLink } from "@/foundation"
import { Analytics } from "@/platform/analytics"
import { Navigation, useRouteParameters } from "@/platform/navigation"
import { Screen } from "@/ui"
import { useCloseFirst } from "@/ui/hooks"
import { Main } from "./Main"

/** Shows the tutorial named in the route's parameters, then opens the link or screen given there. */
export const Onboarding = () => {
  const { tutorial: name = "Main" } = useRouteParameters("Onboarding")
  const Tutorial = Object.hasOwn(tutorials, name)
    ? tutorials[name as keyof typeof tutorials]
    : undefined
  useEffect(() => {
    if (Tutorial) Analytics.logEvent(EventTypes.TUTORIAL_BEGIN)
    else Navigation.back()
  }, [Tutorial])
  const [isClosing, setClosing] = useState(false)
  const openNextScreen = useOpenNextScreen()
  const close = () => {
    if (isClosing) return
    setClosing(true)
    Analytics.logEvent(EventTypes.TUTORIAL_COMPLETE)
    openNextScreen()
  }
  // Going back only skips the tutorial. The link or screen after it still opens.
  useCloseFirst(Boolean(Tutorial), close)
  return (
    Tutorial && (
      <Screen
        loading={isClosing}
        statusBarBackgroundColor="$neutralLightestColor"
        style={{ backgroundColor: "$neutralLightestColor" }}
      >
        <Tutorial onClose={close} />
      </Screen>
    )
  )
}

const tutorials = { Main }

const useOpenNextScreen = () => {
  const { linkOpen, redirectRoute, redirectRouteParams } = useRouteParameters("Onboarding")
  const joinDirectRooms = useApi("joinToDirectRoomsByInvitations")
  return async () => {
    if (linkOpen) {
      await Navigation.reset("General")
      // If the link is invalid, the user stays on the home screen.
      if (await openUniversalLink(linkOpen).catch(() => true)) return
    }
    if (redirectRoute) {
      // Don't wait for the reply: the rooms appear in the list when they arrive.
      joinDirectRooms().catch(() => errorAlert({ body: errors.somethingWentWrong() }))
      await Navigation.replace(redirectRoute, redirectRouteParams)
    } else if (!linkOpen) await Navigation.back()
  }
}
