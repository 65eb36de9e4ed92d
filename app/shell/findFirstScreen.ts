import {
  API_ENDPOINT,
  rememberReferral,
  restoreReferral,
  SharedStorage,
  STORAGE_KEY_AUTH,
} from "@/foundation"
import { ignoreUnreachable, reporting } from "@/platform/analytics"
import { requestEarly } from "@/platform/http/earlyRequests"
import { getInitialLink, hasLinkClick } from "@/platform/links"
import { applyLegacyStateMigration } from "./legacyState"
import { findRoute, preloadRoute } from "./router"

/**
 * Returns the screen with which the client opens. Only the greeting can be shown without the data
 * layer, which is most of the client's code. With a stored session, the loader is shown until the
 * session has started.
 */
export const findFirstScreen = async (): Promise<FirstScreen> => {
  await applyLegacyStateMigration().catch(reporting("take over the settings of an earlier version"))
  const token = SharedStorage.getItem(STORAGE_KEY_AUTH)
  token.then(requestAccount).catch(reporting("request the account in advance"))
  const hasSession = await token.then(Boolean, () => true)
  const screen = hasSession || !(await isGreetedFirst()) ? "AppLoading" : "AuthGreeting"
  await preloadRoute(screen)
  if (screen === "AppLoading") {
    // Begin now with what `App` loads later.
    import("./subscribers").catch(ignoreUnreachable("load the data layer in advance"))
    if (hasSession)
      preloadRoute("General").catch(ignoreUnreachable("load the home screen in advance"))
  }
  return screen
}

/** Requests what `startSession` needs first, while its code is still being loaded. */
const requestAccount = (token: string | undefined) => {
  if (!token) return
  for (const path of ["/accounts/profile", "/encryption-salt"])
    requestEarly(API_ENDPOINT + path, `Basic ${token}`)
}

/**
 * Whether a user without a session sees the usual greeting. A campaign can change it, and one link
 * continues a sign-in. All other links open after the sign-in.
 */
const isGreetedFirst = async (): Promise<boolean> => {
  if (hasLinkClick()) return false
  const link = getInitialLink()
  if (!link) {
    await restoreReferral()
    return true
  }
  const { pathname, search } = new URL(link)
  if (findRoute(pathname + search)?.name === "AuthVerification") return false
  // The greeting changes the page's address, and a reload must not lose the link.
  rememberReferral(link)
  return true
}

export type FirstScreen = "AppLoading" | "AuthGreeting"
