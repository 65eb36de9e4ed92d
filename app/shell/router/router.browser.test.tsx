import { StrictMode } from "react"
import { Provider } from "react-redux"
import { beforeEach, expect, test } from "vitest"
import { page } from "vitest/browser"
import { store } from "@/data/hooks"
import { Navigation } from "@/platform/navigation"
import { render } from "@/testing/render"
import { NavigationProvider } from "."

const current = async () => (await Navigation.getCurrentRoute())?.routeName
const back = async (expected: string) => {
  history.back()
  await expect.poll(current).toBe(expected)
}

beforeEach(async () => {
  render(
    <StrictMode>
      <Provider store={store}>
        <NavigationProvider />
      </Provider>
    </StrictMode>,
  )
  await Navigation.reset("General")
})

test("the browser's back closes one screen after the other, and the address follows", async () => {
  await Navigation.navigate("RoomChat", { roomId: "7", topicId: "8" })
  expect(location.pathname).toBe("/room/7/8")
  await Navigation.navigate("RoomInfo", { roomId: "7" })
  await Navigation.navigate("Edit", { handler: () => {} })
  expect(location.pathname).toBe("/room/info/7")
  await back("RoomInfo")
  await back("RoomChat")
  expect(location.pathname).toBe("/room/7/8")
  await back("General")
  expect(location.pathname).toBe("/")
})

test("screens that close by themselves leave nothing in the browser's history", async () => {
  await Navigation.navigate("RoomTopics", { roomId: "7" })
  await Navigation.navigate("RoomInfo", { roomId: "7" })
  await Navigation.navigate("RoomChat", { roomId: "7" })
  await Navigation.setParams({ topicId: "8" })
  await Navigation.skipRoutesInTheMiddle()
  await new Promise((resolve) => setTimeout(resolve, 300))
  expect(location.pathname).toBe("/room/7/8")
  await back("General")
  await expect.element(page.getByTestId("home_screen")).toBeVisible()
})

test("moves made while no router is there wait for the next", async () => {
  render(null)
  const moved = Navigation.navigate("RoomInfo", { roomId: "7" })
  expect(await current()).toBeUndefined()
  render(
    <Provider store={store}>
      <NavigationProvider />
    </Provider>,
  )
  await moved
  expect(await current()).toBe("RoomInfo")
})
