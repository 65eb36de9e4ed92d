import type { User } from "@/data/protocol"
import type { Api } from "@/data/services"
import {
  forgetReferralCopy,
  isPelno,
  REFERRAL_LINK,
  restoreReferral,
  SHOW_ONBOARDING,
  SharedStorage,
  STORAGE_KEY_AUTH,
  Storage,
  TabStorage,
  takeReferralLink,
  UserProperties,
} from "@/foundation"
import { Analytics, ErrorTracker, reporting } from "@/platform/analytics"
import { getInitialLink } from "@/platform/links"
import { keepParametersFor, Navigation } from "@/platform/navigation"
import { hasInitialNotification } from "@/platform/notifications"
import { protectStorage } from "@/platform/storage"
import { getSettingRoute } from "@/screens/session"
import { isSignInRoute } from "../router"

/** The user after an event of the session. */
type Viewer = { id?: string; type?: string; name?: string | null; authorized: boolean }

/**
 * Opens the matching screens when a user signs in or out. Events are handled one after the other.
 */
export const followSession = (api: Api): (() => void) => {
  let before: Viewer = { authorized: false }
  let reactions = Promise.resolve()
  const react = (viewer: User | undefined, authorized: boolean) => {
    if (viewer) keepParametersFor(viewer.id)
    const [previous, next] = [before, describe(viewer, authorized)]
    before = next
    reactions = reactions
      .then(() => openScreens(api, previous, next))
      .catch(reporting("open the screen for the user"))
  }
  return api.onAuthenticated(react).remove
}

/** Copies the values, because a record can't be read after its session has ended. */
const describe = (viewer: User | undefined, authorized: boolean): Viewer => ({
  id: viewer?.id,
  type: viewer?.type,
  name: viewer?.name,
  authorized,
})

const openScreens = async (api: Api, before: Viewer, now: Viewer): Promise<void> => {
  if (now.authorized && !before.authorized) return welcome(api, now)
  if (now.id && !before.id) return askForName(now)
  // A remaining token means that the user is switching accounts. That code opens the next screen.
  const hasSignedOut = before.id && !now.id && !(await SharedStorage.getItem(STORAGE_KEY_AUTH))
  if (!hasSignedOut) return
  Analytics.setUserId("")
  ErrorTracker.setUserId("")
  await Navigation.reset("Auth")
}

/**
 * In ms. The pause before the home screen opens. A link or a notification can open another screen
 * during it. After a sign-in, the user sees the congratulation for that time.
 */
const HOME_DELAY = 500

const welcome = async (api: Api, { id = "", type }: Viewer): Promise<void> => {
  Analytics.setUserId(id)
  Analytics.setUserProperty(UserProperties.TYPE, type || undefined)
  ErrorTracker.setUserId(id)
  Analytics.initFBAnalytics()
  forgetReferralCopy().catch(reporting("forget the link that the user has followed"))
  // Ask before `setAppReady`, which hands over the notification.
  const isDelayed = await isHomeDelayed().catch(reporting("look for an opened notification"))
  if (!api.authorized) return
  setTimeout(
    () => openHome(api).catch(reporting("open the home screen")),
    isDelayed ? HOME_DELAY : 0,
  )
  api.setAppReady(true)
}

const isHomeDelayed = async (): Promise<boolean> =>
  getInitialLink() !== undefined ||
  TabStorage.getItem(REFERRAL_LINK) !== undefined ||
  (await hasInitialNotification()) ||
  Navigation.isCurrentRoute(["AuthCongratulation"])

const openHome = async (api: Api): Promise<void> => {
  // The user may have signed out during the pause.
  if (!api.authorized) return
  if (await Navigation.resume(api.currentUser?.id ?? "")) return
  const { routeName = "" } = (await Navigation.getCurrentRoute()) ?? {}
  if (routeName === "AppLoading" || isSignInRoute(routeName)) await Navigation.reset("General")
  protectStorage()
}

const askForName = async (viewer: Viewer): Promise<void> => {
  // The user may have closed the tab at this step before.
  await restoreReferral()
  const route = await getSettingRoute({ name: viewer.name ?? "" })
  if (viewer.name || !isPelno) return Navigation.navigate(route) as Promise<void>
  const linkOpen = takeReferralLink()
  await Storage.setItem(SHOW_ONBOARDING, "Main")
  await Navigation.navigate(route, linkOpen ? { linkOpen } : undefined)
}
