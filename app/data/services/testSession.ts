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

/**
 * Creates a group and resolves when these clients know it. Once they hear of it, they synchronise. That
 * must not continue during the test, because it would undo changes of the stored room.
 */
export const createGroup = async (
  creator: Api,
  contacts: readonly SignedIn[] = [],
  clients: readonly Api[] = [creator],
): Promise<string> => {
  const { data: room } = await creator.http.createRoom({
    type: RoomType.GROUP,
    name: "Weekend",
    contacts: contacts.map(({ id }) => String(id)),
  })
  await vi.waitFor(() => {
    for (const { db } of clients) expect(db.getById("Room", room.id)).toBeDefined()
  })
  await Promise.all(clients.map((api) => api.syncRooms()))
  return room.id
}

/** Opens sessions for two users who are members of the same group. */
export const meet = async () => {
  const [ann, ben] = await Promise.all([signIn("Ann"), signIn("Ben")])
  const [{ api: hers }, { api: his }] = await Promise.all([openSession(ann), openSession(ben)])
  await Promise.all([whenSynced(hers), whenSynced(his)])
  const roomId = await createGroup(hers, [ben], [hers, his])
  const topicId = hers.db.getCollection("Topic").filtered("roomId == $0", roomId).at(0)!.id
  return { ann, ben, hers, his, roomId, topicId }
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
