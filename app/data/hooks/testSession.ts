import { afterAll, beforeAll } from "vitest"
import { Api } from "@/data/services"
import { whenSynced } from "@/data/services/testSession"
import { Navigation } from "@/platform/navigation"
import { type SignedIn, signIn } from "@/testing/localService"

/**
 * For browser tests of hooks: the `Api` instance that the hooks use. `signInForAll` signs in a
 * user.
 */
export const api = Api.getInstance()

export const signInForAll = (): { account?: SignedIn } => {
  const viewer: { account?: SignedIn } = {}
  beforeAll(async () => {
    viewer.account = await signIn()
    await api.initSession({ token: viewer.account.token })
    await whenSynced(api)
  })
  afterAll(async () => {
    await Navigation.reset("AppLoading")
    await api.destroySession(false)
  })
  return viewer
}
