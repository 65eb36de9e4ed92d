import { expect, vi } from "vitest"
import { HttpClient } from "@/data/protocol"
import { API_ENDPOINT, noop, RoomType } from "@/foundation"
import { bindNavigation, type Route } from "@/platform/navigation"
import { type SignedIn, signIn } from "@/testing/localService"
import { Api } from "./Api"

/**
 * For browser tests: opens a session of a new user at the local service. Several sessions can be
 * open at once, one for each account.
 */
export const openSession = async (account?: SignedIn): Promise<{ api: Api; account: SignedIn }> => {
  const signedIn = account ?? (await signIn())
  const api = createApi()
  await api.initSession({ token: signedIn.token })
  return { api, account: signedIn }
}

export const createApi = (): Api => new Api(new HttpClient()).setBaseURL(API_ENDPOINT)

/** Resolves once the rooms are synchronised. */
export const whenSynced = (api: Api): Promise<void> =>
  new Promise((resolve) => {
    if (api.synced) return resolve()
    const subscription = api.onSynced((synced) => {
      if (!synced) return
      subscription.remove()
      resolve()
    })
  })

/** Opens sessions for two users who are members of the same group. */
export const meet = async () => {
  const [ann, ben] = await Promise.all([signIn("Ann"), signIn("Ben")])
  const [{ api: hers }, { api: his }] = await Promise.all([openSession(ann), openSession(ben)])
  await Promise.all([whenSynced(hers), whenSynced(his)])
  const { data: room } = await hers.http.createRoom({
    type: RoomType.GROUP,
    name: "Weekend",
    contacts: [String(ben.id)],
  })
  // Both clients synchronise once they hear of the room. That must not continue during the test.
  await vi.waitFor(() => {
    for (const api of [hers, his]) expect(api.db.getById("Room", room.id)).toBeDefined()
  })
  await Promise.all([hers.syncRooms(), his.syncRooms()])
  const topicId = hers.db.getCollection("Topic").filtered("roomId == $0", room.id).at(0)!.id
  return { ann, ben, hers, his, roomId: room.id, topicId }
}

/** For tests of screens without the router: the current route is the one that was opened last. */
let route: Route | undefined
const open = (routeName: string, params?: object) => {
  route = { routeName, params } as Route
}

bindNavigation({
  navigate: open,
  push: open,
  replace: open,
  reset: open,
  suspend: noop,
  resume: () => false,
  back: noop,
  pop: noop,
  popToTop: noop,
  close: noop,
  isClosing: () => false,
  skipRoutesInTheMiddle: noop,
  setParams: (params) => {
    if (route) route = { ...route, params: { ...route.params, ...params } }
  },
  getRoutes: () => (route ? [route] : []),
})
