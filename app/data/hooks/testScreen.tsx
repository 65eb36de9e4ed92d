import { afterAll, beforeAll } from "vitest"
import { Api } from "@/data/services"
import { whenSynced } from "@/data/services/testSession"
import { Navigation } from "@/platform/navigation"
import { type SignedIn, signIn } from "@/testing/localService"
import { render } from "@/testing/render"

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

/** Renders a component that uses the hook. Returns the results of the hook, latest first. */
export const drawHook = <Result,>(useHook: () => Result): Result[] => {
  const drawings: Result[] = []
  render(<Probe useHook={useHook} onDraw={(result) => drawings.unshift(result)} />)
  return drawings
}

export const Probe = <Result,>({
  useHook,
  onDraw,
}: {
  useHook: () => Result
  onDraw: (result: Result) => void
}) => {
  onDraw(useHook())
  return null
}
