import type { User } from "@/data/protocol"
import type { Api } from "@/data/services"
import {
  isPelno,
  noop,
  SHOW_ONBOARDING,
  SharedStorage,
  STORAGE_KEY_AUTH,
  Storage,
  UserProperties,
} from "@/foundation"
import { Analytics, ErrorTracker } from "@/platform/analytics"
import { Navigation, type RouteName } from "@/platform/navigation"
import { getSettingRoute } from "./getSettingRoute"
import { takeReferralLink } from "./takeReferralLink"

/** Who was signed in after an event of the session. */
type Viewer = { id?: string; type?: string; name?: string | null; authorized: boolean }

/** Leads on from who was signed in before to who is now, one event after the other. */
export const followSession = (api: Api): (() => void) => {
  let before: Viewer = { authorized: false }
  let reactions = Promise.resolve()
  const react = (viewer: User | undefined, authorized: boolean) => {
    const [previous, next] = [before, describe(viewer, authorized)]
    before = next
    reactions = reactions.then(() => leadOn(api, previous, next)).catch(noop)
  }
  // Somebody is signed in already when the screens come back after a repair of the service.
  if (api.authenticated) react(api.getCurrentUser(), api.authorized)
  return api.onAuthenticated(react).remove
}

/** A record can't be read any more once its session has ended. */
const describe = (viewer: User | undefined, authorized: boolean): Viewer => ({
  id: viewer?.id,
  type: viewer?.type,
  name: viewer?.name,
  authorized,
})

const leadOn = async (api: Api, before: Viewer, now: Viewer): Promise<void> => {
  if (now.authorized && !before.authorized) return welcome(api, now)
  if (now.id && !before.id) return askForName(now)
  // With a token left, somebody changes the account and leads on themselves.
  const hasLeft = before.id && !now.id && !(await SharedStorage.getItem(STORAGE_KEY_AUTH))
  if (!hasLeft) return
  Analytics.setUserId("")
  ErrorTracker.setUserId("")
  await Navigation.reset("Auth")
}

/** What may still be shown to somebody who has just been signed in. */
const LEFT_BEHIND: readonly RouteName[] = [
  "AppLoading",
  "AuthGreeting",
  "AuthMethod",
  "AuthTutorials",
  "AuthVerification",
  "AuthCongratulation",
]
const UNTIL_HOME = 500

const welcome = (api: Api, { id = "", type }: Viewer): void => {
  Analytics.setUserId(id)
  Analytics.setUserProperty(UserProperties.TYPE, type || undefined)
  ErrorTracker.setUserId(id)
  Analytics.initFBAnalytics()
  setTimeout(async () => {
    // Who leaves at once is not led in any more.
    if (!api.authorized) return
    if (await Navigation.isCurrentRoute(LEFT_BEHIND)) await Navigation.reset("General")
  }, UNTIL_HOME)
  api.setAppReady(true)
}

const askForName = async (viewer: Viewer): Promise<void> => {
  const route = await getSettingRoute({ name: viewer.name ?? "" })
  if (viewer.name || !isPelno) return Navigation.navigate(route) as Promise<void>
  const linkOpen = await takeReferralLink()
  await Storage.setItem(SHOW_ONBOARDING, "Main")
  await Navigation.navigate(route, linkOpen ? { linkOpen } : undefined)
}
