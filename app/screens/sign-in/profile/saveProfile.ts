import { Api } from "@/data/services"
import { EventTypes, isPelno, sleep, takePendingTutorial } from "@/foundation"
import { Analytics } from "@/platform/analytics"
import { Navigation, type RouteName } from "@/platform/navigation"

export type ProfileChanges = { name: string; avatar?: string }

/** Where to continue after saving. */
export type Goal = {
  /** The screen to open after the tutorial. */
  route?: RouteName
  /** The tab of the home screen. */
  routeKey?: string
  linkOpen?: string
}

/** Saves the viewer's profile, and then opens the tutorial or the home screen. */
export const saveProfile = async (
  changes: ProfileChanges,
  { route = "General", routeKey, linkOpen }: Goal,
): Promise<void> => {
  const api = Api.getInstance()
  await api.updateProfile(changes)
  api.callSocket?.reconnect()
  Analytics.logEvent(EventTypes.FIRST_AUTHORISATION_DONE)

  const tutorial = isPelno ? await takePendingTutorial() : undefined
  if (tutorial) {
    await Navigation.navigate("Onboarding", {
      linkOpen,
      tutorial,
      redirectRoute: route,
      redirectRouteParams: { routeKey },
    })
    return
  }
  // Another screen is open if the user has followed a link in the meantime.
  if (!(await Navigation.isCurrentRoute(["SettingsViewerProfile"]))) return
  await Navigation.reset("General")
  if (routeKey) {
    await sleep(100)
    await Navigation.setParams({ routeKey })
  }
}
