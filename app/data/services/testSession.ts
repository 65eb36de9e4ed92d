import { HttpClient } from "@/data/protocol"
import { API_ENDPOINT } from "@/foundation"
import { bindNavigation, type Route } from "@/platform/navigation"
import { type SignedIn, signIn } from "@/testing/localService"
import { Api } from "./Api"

/**
 * For browser tests: a facade with an open session at the local service, of somebody whom no other
 * test knows. Several may be open at once, one for each account.
 */
export const openSession = async (account?: SignedIn): Promise<{ api: Api; account: SignedIn }> => {
  const signedIn = account ?? (await signIn())
  const api = createApi()
  await api.initSession({ token: signedIn.token })
  return { api, account: signedIn }
}

export const createApi = (): Api => new Api(new HttpClient()).setBaseURL(API_ENDPOINT)

/** Resolves once the rooms of the session are as the service has them. */
export const whenSynced = (api: Api): Promise<void> =>
  new Promise((resolve) => {
    if (api.synced) return resolve()
    const subscription = api.onSynced((synced) => {
      if (!synced) return
      subscription.remove()
      resolve()
    })
  })

/** There are no screens here: what was opened last counts as the current route. */
let route: Route | undefined
const open = (routeName: string, params?: Route["params"]) => {
  route = { routeName, params }
}

bindNavigation({
  navigate: open,
  reset: open,
  setParams: (params) => {
    if (route) route = { ...route, params: { ...route.params, ...params } }
  },
  getCurrentRoute: () => route,
})
