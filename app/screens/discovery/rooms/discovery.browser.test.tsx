/*
 * Runs the discovery tab in a browser against a local service that `control` can make fail. The
 * tests share one signed-in viewer and one `api`, so records written by one test stay for the next
 * unless they are replaced; `storeRooms` therefore swaps the whole table. A typical test stores
 * rooms, opens the tab, acts through roles and test ids, and polls until the cards agree, because
 * navigation, rendering and the delayed search finish later.
 */
import { beforeAll, beforeEach, expect, test } from "vitest"
import { page } from "vitest/browser"
import { Api } from "@/data/services"
import { whenSynced } from "@/data/services/testSession"
import { UserType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { NavigationProvider } from "@/shell/router"
import { control, type SignedIn, signIn } from "@/testing/localService"
import { render } from "@/testing/render"

const api = Api.getInstance()
let viewer: SignedIn

beforeAll(async () => {
  viewer = await signIn()
  await api.initSession({ token: viewer.token })
  await whenSynced(api)
})

/**
 * Each category uses its id as its name, because `chooseRooms` compares ids alone.
 */
const [sport, music] = ["10000", "3001"].map((id) => ({ id, name: id }))

/** Stores rooms as if the service had just sent them. */
const storeRooms = (rooms: readonly object[]) => {
  api.db.write(() => {
    // Rooms of an earlier test could otherwise remain, and exact lists such as 1, 2, 3 would not
    // match.
    api.db.emptyTable("DiscoveryRoom")
    api.db.saveHandler("DiscoveryRoom", rooms)
  })
  api.resolveDiscoverySync()
}
/**
 * The full stop after the number matters: `names` looks for `Room 12.` and returns `12`. `values`
 * is spread last, so a test can override any default.
 */
const describe = (position: number, values: object = {}) => ({
  id: `${position}`,
  name: `Room ${position}.`,
  description: "All about it",
  membersCount: 3,
  position,
  ...values,
})

const openTab = async () => {
  render(<NavigationProvider />)
  await Navigation.reset("General")
  await page.getByRole("tab", { name: "Discovery" }).click()
}
const cards = page.getByTestId("discovery_card")
const names = () => cards.elements().map((card) => /Room (\d+)\./.exec(card.textContent)?.[1])
const pressSearch = () => page.getByRole("button", { name: "Search", exact: true }).click()

beforeEach(() => api.resolveDiscoverySync(false))

test("after a failed request, the rooms can be loaded again", async () => {
  api.clearAllDiscoveryRooms()
  const request = "GET /v2/public/rooms/discovery"
  // The fault has to be in place before the tab opens, because selecting the tab starts the
  // request.
  await control("fault", viewer, { request, status: 500 })
  await openTab()
  const reload = page.getByRole("button", { name: "Load again" })
  await expect.element(reload).toBeVisible()
  await control("clear-faults", viewer)
  await reload.click()
  await expect.element(cards.first()).toBeVisible()
})

test("the rooms are narrowed by category and by text", async () => {
  storeRooms([
    describe(1, { categories: [sport!.id] }),
    describe(2, { categories: [music!.id, "4000"], description: "Jazz (live)" }),
    describe(3),
  ])
  await openTab()
  await expect.poll(names).toEqual(["1", "2", "3"])
  await Navigation.setParams({ selectedCategories: [sport!] })
  await expect.poll(names).toEqual(["1"])
  // No stored room has the category 5000, so the list holds only the placeholder, whose button
  // must pass the category on to the new room.
  await Navigation.setParams({ selectedCategories: [{ id: "5000", name: "Arts" }] })
  await page.getByTestId("discovery_list").getByRole("button", { name: "Create" }).click()
  await expect
    .poll(Navigation.getCurrentRoute)
    .toMatchObject({ routeName: "RoomAdd", params: { selectedCategories: [{ id: "5000" }] } })
  await Navigation.back()
  await page.getByRole("button", { name: "Cancel", exact: true }).click()
  await expect.poll(names).toEqual(["1", "2", "3"])

  await pressSearch()
  // Differs from `Jazz (live)` in case, and its open bracket would be invalid in a regular
  // expression, so the text has to be taken literally.
  await page.getByRole("searchbox").last().fill("JAZZ (")
  await expect.poll(names).toEqual(["2"])
  // Room 2 is in this category and also matches the text, so both conditions together must still
  // leave it.
  await Navigation.setParams({ selectedCategories: [music!] })
  await expect.poll(names).toEqual(["2"])
  await Navigation.setParams({ selectedCategories: undefined })
  await pressSearch()
  await expect.poll(names).toEqual(["1", "2", "3"])
})

test("on another tab, going back doesn't end the search, which isn't visible there", async () => {
  await openTab()
  await pressSearch()
  await page.getByRole("tab", { name: "Settings" }).click()
  // The browser's history follows a moment later.
  await new Promise((resolve) => setTimeout(resolve, 300))
  history.back()
  const rooms = page.getByRole("tab", { name: "My groups" })
  await expect.element(rooms).toHaveAttribute("aria-selected", "true")
})

test("a guest searches the rooms on the screen", async () => {
  const id = String(viewer.id)
  api.db.save("User", { id, type: UserType.GUEST })
  // `names` can't read `ROOM 2 for jazz`, so this test counts the cards instead.
  storeRooms([describe(1), describe(2, { name: "ROOM 2 for jazz" })])
  await openTab()
  await expect.poll(() => cards.elements().length).toBe(2)
  await pressSearch()
  await page.getByRole("searchbox").fill("Jazz")
  await expect.poll(() => cards.elements().length).toBe(1)
  // Puts the type back, because the tests below use the same stored user.
  api.db.save("User", { id, type: UserType.USER })
})

test("a card shows five friends and counts the others", async () => {
  const followings = Array.from({ length: 1005 }, (_, index) => `friend${index}`)
  const created = new Date()
  api.db.save(
    "User",
    followings.map((id) => ({ id, name: id, recipient: id, created })),
  )
  storeRooms([
    describe(1, { followings: followings.slice(0, 5) }),
    describe(2, { followings: followings.slice(0, 6) }),
    describe(3, { followings: followings.slice(0, 1004) }),
    describe(4, { followings }),
    describe(5),
  ])
  await openTab()
  // Takes the text from the plus sign up to `All`, the first word of the default description. With
  // five friends shown, 6 leave `+1`, 1004 leave `+999`, and the 1000 left over from 1005 are
  // shortened to `+1..`.
  const rests = () => cards.elements().map((card) => /\+.*?(?=All)/.exec(card.textContent)?.[0])
  await expect.poll(rests).toEqual([undefined, "+1", "+999", "+1..", undefined])
  // Opens the friends, not the room behind them.
  await page.getByTestId("discovery_friends").nth(1).click()
  await expect
    .poll(Navigation.getCurrentRoute)
    .toMatchObject({ routeName: "RoomFriends", params: { roomName: "Room 2." } })
})

test("a thousand cards scroll without blank areas", async () => {
  storeRooms(
    Array.from({ length: 1000 }, (_, index) =>
      describe(index + 1, { description: "Long. ".repeat(1 + ((index * 7) % 40)) }),
    ),
  )
  await openTab()
  await expect.element(cards.first()).toBeVisible()
  const list = page.getByTestId("discovery_list").element()
  // The probe at a quarter of the width lies in the first of two columns. Rows are 12 apart, so of
  // two points 14 apart at least one misses the gap.
  const { left, width, top, height } = list.getBoundingClientRect()
  /** Whether a card, or the gap beside it, is at this height. */
  const isFilled = (y: number) =>
    [y, y + 14].some((place) =>
      document.elementFromPoint(left + width / 4, place)?.closest("[data-testid=discovery_card]"),
    )
  let blank = 0
  for (let frame = 0; frame < 120; frame++) {
    list.scrollTop += 150
    await new Promise(requestAnimationFrame)
    const places = [0.1, 0.5, 0.9].map((part) => top + height * part)
    if (!places.every(isFilled)) blank++
  }
  // The 120 steps of 150 ask for 18,000 in total. Passing 10,000 proves that the list moved, since
  // a list that stands still would show no blanks either.
  expect(list.scrollTop).toBeGreaterThan(10_000)
  expect(blank).toBe(0)
})
