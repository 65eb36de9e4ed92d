import { Api } from "@/data/services"
import { EventTypes, isPelno, sleep } from "@/foundation"
import { takePendingTutorial } from "@/foundation/storage/takePendingTutorial"
import { Analytics } from "@/platform/analytics"
import { Navigation, type RouteName } from "@/platform/navigation"

export type ProfileChanges = { name: string; avatar?: string }

/** Where to go afterwards. */
export type Goal = {
  /** After the tutorial. */
  route?: RouteName
  /** The tab of the home screen. */
  routeKey?: string
  linkOpen?: string
}

/** Saves what the viewer tells about themselves, then leads on to the tutorial or the home screen. */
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
  // A link that was opened meanwhile has led on already.
  if (!(await Navigation.isCurrentRoute(["SettingsViewerProfile"]))) return
  await Navigation.reset("General")
  if (routeKey) {
    await sleep(100)
    await Navigation.setParams({ routeKey })
  }
}
