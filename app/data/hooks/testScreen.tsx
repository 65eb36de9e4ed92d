import { afterAll, beforeAll } from "vitest"
import { Api } from "@/data/services"
import { whenSynced } from "@/data/services/testSession"
import { Navigation } from "@/platform/navigation"
import { type SignedIn, signIn } from "@/testing/localService"
import { render } from "@/testing/render"

/** For browser tests of hooks: the facade of the screens, with somebody signed in. */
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

/** Draws a component that uses the hook. Gives what the hook gave at each drawing, the last first. */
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
