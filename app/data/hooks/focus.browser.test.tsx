/*
 * Checks that `useGetRoom` leaves a covered screen alone and catches up when the screen gets the
 * focus. `Below` appends the name it reads to `names` on each render, so the list shows the values
 * as well as the number of renders. `rename` writes to the database directly, outside of any
 * component.
 */
import {
  BaseNavigationContainer,
  createNavigatorFactory,
  type NavigationProp,
  type ParamListBase,
  StackRouter,
  useNavigationBuilder,
} from "@react-navigation/core"
import type { ReactNode } from "react"
import { beforeEach, expect, test, vi } from "vitest"
import { useNavigation } from "@/platform/navigation"
import { render } from "@/testing/render"
import { useGetRoom } from "./rooms"
import { api, signInForAll } from "./testSession"

signInForAll()

/** Keeps all screens mounted, like the client. */
const Stack = (props: { children: ReactNode }) => {
  const { state, descriptors, NavigationContent } = useNavigationBuilder(StackRouter, props)
  return (
    <NavigationContent>
      {state.routes.map(({ key }) => descriptors[key]!.render())}
    </NavigationContent>
  )
}
const { Navigator, Screen } = createNavigatorFactory(Stack)()

let navigation: NavigationProp<ParamListBase>
let names: unknown[]

const Below = () => {
  // Hands the navigation object to the test, which changes screens from outside the components.
  navigation = useNavigation()!
  names.push(useGetRoom({ id: "hall" }).data?.name)
  return null
}
const Above = () => null

beforeEach(() => {
  names = []
  const created = new Date()
  const room = { id: "hall", creatorId: "1", created, modified: created }
  api.db.save("Room", { ...room, name: "One" })
  render(
    <BaseNavigationContainer>
      <Navigator>
        <Screen name="Below" component={Below} />
        <Screen name="Above" component={Above} />
      </Navigator>
    </BaseNavigationContainer>,
  )
})
/**
 * A render that must not happen can't be polled for, so the test gives it 30 ms to show up.
 */
const soon = () => new Promise((resolve) => setTimeout(resolve, 30))
const rename = (name: string) => api.db.save("Room", { id: "hall", name })

test("a covered screen doesn't render, and shows the current data when it gets the focus", async () => {
  await soon()
  expect(names).toEqual(["One"])
  rename("Two")
  await soon()
  expect(names).toEqual(["One", "Two"])

  navigation.navigate("Above")
  await soon()
  rename("Three")
  await soon()
  expect(names).toEqual(["One", "Two"])

  navigation.goBack()
  // Only one entry is added: the screen doesn't render the outdated "Two" again before it shows
  // "Three".
  await vi.waitFor(() => expect(names).toEqual(["One", "Two", "Three"]))
  rename("Four")
  await vi.waitFor(() => expect(names).toEqual(["One", "Two", "Three", "Four"]))
})
