import { API_ENDPOINT, noop, SharedStorage, STORAGE_KEY_AUTH } from "@/foundation"
import { requestEarly } from "@/platform/http/earlyRequests"
import { isOpenedByLink } from "@/platform/links"
import { applyLegacyStateMigration } from "./legacyState"
import { preloadRoute } from "./router"

/**
 * Returns the screen with which the client opens. Only the greeting can be shown without the data
 * layer, which is most of the client's code. With a stored session, the loader is shown until the
 * session has started. With a link it is shown too, because the link may lead to another screen or
 * change the greeting.
 */
export const findFirstScreen = async (): Promise<FirstScreen> => {
  await applyLegacyStateMigration().catch(noop)
  const token = SharedStorage.getItem(STORAGE_KEY_AUTH)
  token.then(requestAccount).catch(noop)
  const hasSession = await token.then(Boolean, () => true)
  const screen = hasSession || isOpenedByLink() ? "AppLoading" : "AuthGreeting"
  await preloadRoute(screen)
  if (screen === "AppLoading") {
    // Begin now with what `App` loads later.
    import("./subscribers").catch(noop)
    if (hasSession) preloadRoute("General").catch(noop)
  }
  return screen
}

/** Requests what `startSession` needs first, while its code is still being loaded. */
const requestAccount = (token: string | undefined) => {
  if (!token) return
  for (const path of ["/accounts/profile", "/encryption-salt"])
    requestEarly(API_ENDPOINT + path, `Basic ${token}`)
}

export type FirstScreen = "AppLoading" | "AuthGreeting"
