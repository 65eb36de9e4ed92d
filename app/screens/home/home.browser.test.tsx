/*
 * Runs the home screen against a local service with one signed-in user, and changes rooms and
 * messages directly in the client's database. The tests share that session and database, so they
 * depend on their order: the first creates the rooms Chess and Garden that later ones use. Tests
 * that change the sync state or the user's type restore it at the end. Before each test, the
 * screen is rendered anew and its list must be visible.
 */
import { beforeAll, beforeEach, expect, test } from "vitest"
import { page, userEvent } from "vitest/browser"
import { modalSlice } from "@/data/hooks"
import { Api } from "@/data/services"
import { whenSynced } from "@/data/services/testSession"
import { MessageState, TopicType, topicState, UserType } from "@/foundation"
import { AlertHost } from "@/platform/dialogs"
import { Navigation } from "@/platform/navigation"
import { NavigationProvider } from "@/shell/router"
import { control, type SignedIn, signIn } from "@/testing/localService"
import { render } from "@/testing/render"
import { RoomsContainer } from "./rooms"

const api = Api.getInstance()
let ann: SignedIn

beforeAll(async () => {
  ann = await signIn("Ann")
  await api.initSession({ token: ann.token })
  await whenSynced(api)
  // Load the authors of the latest messages now. Otherwise, the rows would do so during the tests.
  const authorIds = api.db.getCollection("Room").map(({ lastMessage }) => lastMessage?.creatorId)
  // The second entry of the result loads the user, if there is one to call. Waiting for all of
  // them keeps late author names from changing rows during a test.
  await Promise.all(authorIds.map((id) => api.getUser({ id })[1]?.()))
})

beforeEach(async () => {
  render(
    <>
      <NavigationProvider />
      <AlertHost />
    </>,
  )
  await Navigation.reset("General")
  await expect.element(page.getByTestId("groups_list")).toBeVisible()
})

/**
 * Matches a part of the row's text, so `row("Room 2")` would also find "Room 20".
 */
const row = (name: string) => page.getByTestId("list_item").filter({ hasText: name })
const tab = (name: string) => page.getByRole("tab", { name })
const search = page.getByRole("searchbox")

/** The rows from top to bottom. In the DOM, they can have another order. */
const rows = () =>
  page
    .getByTestId("list_item")
    .elements()
    .map((element) => [element.getBoundingClientRect().top, element.textContent] as const)
    .sort(([one], [other]) => one - other)
    .map(([, text]) => text)

/**
 * The current time as last activity puts the room at the top. `values` comes last and can override
 * any field.
 */
const save = (id: string, values: object = {}) => {
  const now = new Date()
  const times = { created: now, modified: now, lastActivity: now }
  api.db.save("Room", { id, name: id, creatorId: "1", ...times, ...values })
}
const write = (id: string, roomId: string, message: string, values: object = {}) =>
  api.db.save("Message", {
    id,
    roomId,
    creatorId: "2",
    created: new Date(),
    modified: new Date(),
    content: { message },
    ...values,
  })

test("a message changes only the row of its room, and moves it to the top", async () => {
  save("Chess")
  save("Garden")
  // Garden was saved last, so it must be on top before the observer starts. Otherwise, its own
  // insertion would count as a change.
  await expect.poll(() => rows()[0]).toContain("Garden")

  const changed = new Set<string>()
  const observer = new MutationObserver((changes) => {
    for (const { target, type, addedNodes } of changes) {
      // Ignore the loader that disappears when a picture has loaded.
      if (type === "childList" && !addedNodes.length) continue
      // A changed text is a text node, which has no `closest`, so the search for the row begins at
      // its parent.
      const element = target instanceof Element ? target : target.parentElement
      const text = element?.closest('[data-testid="list_item"]')?.textContent
      if (text) changed.add(text)
    }
  })
  const list = page.getByTestId("groups_list").element()
  observer.observe(list, { childList: true, characterData: true, subtree: true })
  write("1", "Chess", "Your move")
  // Renews the room's last activity, which moves it above Garden.
  save("Chess")
  await expect.poll(() => rows()[0]).toContain("Your move")
  observer.disconnect()
  // The set holds the texts of all changed rows. A single entry with Chess means that Garden's row
  // was left alone.
  expect([...changed]).toEqual([expect.stringContaining("Chess")])

  write("2", "Chess", "Let me think", { state: MessageState.DRAFT })
  await expect.element(row("Chess")).toHaveTextContent("Draft: Let me think")
})

test("a search replaces the list of rooms until it ends with one press", async () => {
  const list = page.getByTestId("groups_list")
  const found = page.getByTestId("search_list").getByRole("button")
  await search.click()
  await expect.element(list).not.toBeInTheDocument()
  // Capital letters find "Chess" too. With the "x" added below, the text is "CHEx", which matches
  // nothing.
  await userEvent.keyboard("CHE")
  await expect.element(found.first()).toHaveTextContent("Chess")
  await userEvent.keyboard("x")
  await expect.element(page.getByText("No results")).toBeVisible()
  // Choosing a text twice works as well as choosing another one.
  for (const _ of [1, 2]) {
    // With an empty field, earlier searches are offered as buttons. The second round picks the
    // text that was also picked in the first.
    await search.fill("")
    await page.getByRole("button", { name: "CHE", exact: true }).click()
    await expect.element(search).toHaveValue("CHE")
    await expect.element(found.first()).toHaveTextContent("Chess")
  }
  await page.getByRole("button", { name: "Go back" }).click()
  await expect.element(list).toBeVisible()
  await expect.element(search).toHaveValue("")
})

test("a search begins with pasted text, and with a single Chinese character", async () => {
  const field = search.element() as HTMLInputElement
  // Like the menu of the right mouse button: without a click or a key in the field.
  field.focus()
  // Inserts the text without any key event, so the search must react to the input itself.
  document.execCommand("insertText", false, "棋")
  await expect.element(page.getByText("No results")).toBeVisible()
  await expect.element(search).toHaveValue("棋")
})

test("the back button ends a search and returns to the first tab before it leaves the client", async () => {
  await tab("Settings").click()
  history.back()
  await expect.element(tab("My groups")).toHaveAttribute("aria-selected", "true")
  await search.click()
  await userEvent.keyboard("chess")
  await page.getByTestId("search_list").getByText("Chess").first().click()
  // The first step back leaves the room and finds the search as it was. Only the second one ends
  // it.
  history.back()
  await expect.element(page.getByTestId("home_screen")).toBeVisible()
  await expect.element(search).toHaveValue("chess")
  history.back()
  await expect.element(search).toHaveValue("")
})

test("a room opens in the topic that its row shows", async () => {
  const times = { created: new Date(), modified: new Date() }
  const topic = { id: "flowers", name: "flowers", roomId: "Garden", creatorId: "1" }
  api.db.save("Topic", { ...topic, ...times, type: TopicType.Standard, state: topicState.ACTIVE })
  write("3", "Garden", "Tulips", { topicId: "flowers" })
  // The row takes its text from the room's last message, and that message belongs to the topic, so
  // the press must lead there.
  save("Garden", { lastMessage: api.db.getById("Message", "3") })
  await expect.element(row("Garden")).toHaveTextContent("Tulips")
  await row("Garden").click()
  await expect
    .poll(Navigation.getCurrentRoute)
    .toMatchObject({ routeName: "RoomChat", params: { roomId: "Garden", topicId: "flowers" } })

  await Navigation.back()
  // With its topic deleted, the message is no longer shown, although the room still refers to it.
  api.db.save("Topic", { id: "flowers", state: topicState.DELETED })
  await expect.element(row("Garden")).toHaveTextContent("No messages yet")
})

test("a room is unmuted again if the server rejects muting it", async () => {
  const mute = async (name: string) => {
    ;(row(name).element() as HTMLElement).focus()
    // The arrow key on a focused row reveals the button for muting, so no swipe is needed.
    await userEvent.keyboard("{ArrowLeft}")
    await page.getByRole("button", { name: "Mute notifications", exact: true }).click()
  }
  // The first room is muted before the fault is set up, which shows that muting works when the
  // server accepts it.
  await mute("Maple Street")
  await expect.element(row("Maple Street").getByTestId("muted_room_icon")).toBeVisible()
  const request = "PUT /v1/notifications/preferences/mute/*"
  // From here on, the service answers requests to mute with status 400 and this message.
  await control("fault", ann, { request, status: 400, message: "Not now" })
  await mute("Garden")
  const refusal = page.getByRole("alertdialog")
  await expect.element(refusal).toHaveTextContent("Not now")
  await refusal.getByRole("button").click()
  await expect.element(refusal).not.toBeInTheDocument()
  await expect.element(row("Garden").getByTestId("muted_room_icon")).not.toBeInTheDocument()
})

test("the tabs keep their content, and a route parameter can select one", async () => {
  await tab("Settings").click()
  await expect.element(page.getByRole("heading", { name: "Ann" })).toBeVisible()
  // Leaves the home screen first, so that the parameter has to select the tab on the way back.
  await Navigation.navigate("RoomInfo", { roomId: "Chess" })
  await Navigation.navigate("General", { routeKey: "Rooms" })
  await expect.element(tab("My groups")).toHaveAttribute("aria-selected", "true")
  await expect.element(row("Chess")).toBeVisible()

  // This key doesn't belong to a tab, so the rooms are only marked.
  write("4", "Chess", "Unread")
  await Navigation.navigate("General", { routeKey: "Appointment" })
  await expect.element(page.getByTestId("Rooms_dot")).toBeVisible()
  await tab("Discovery").click()
  // Selecting a tab has removed `routeKey` from the route, and the dot is gone with it.
  expect(page.getByTestId("Rooms_dot").query()).toBeNull()
  expect((await Navigation.getCurrentRoute())?.params?.routeKey).toBeUndefined()
})

test("an empty list shows a spinner until it is known that the user has no rooms", async () => {
  // Sets the state and also announces it, for code that reads the property as well as for
  // listeners.
  const sync = (isSynced: boolean) => {
    api.synced = isSynced
    api.emitter.emit("onSynced", isSynced)
  }
  sync(false)
  render(<RoomsContainer rooms={[]} hasOwnRoom={false} />)
  const create = page.getByRole("button", { name: "Create" })
  await expect.element(page.getByRole("progressbar")).toBeVisible()
  // Offering to create a room this early would suggest that the user has none, which isn't known
  // before the sync.
  expect(create.query()).toBeNull()
  sync(true)
  await expect.element(create).toBeVisible()
  // Losing the connection doesn't change what is known.
  sync(false)
  await expect.element(create).toBeVisible()
  // The other tests use the same `api`, so it must end as synced.
  sync(true)
})

test("a guest can look around, and is asked to register for everything else", async () => {
  const id = String(ann.id)
  // Only the type is given, which turns the signed-in user into a guest in the local database. The
  // last line of the test turns them back for the tests that follow.
  api.db.save("User", { id, type: UserType.GUEST })
  await Navigation.reset("General")
  await expect.element(row("Chess")).toBeVisible()
  expect(search.query()).toBeNull()
  await page.getByRole("button", { name: "Create" }).click()
  // The press opens the request to register, and the route below confirms that the form for a new
  // room stayed closed.
  expect(modalSlice.getState().modalVisible).toBe(true)
  expect((await Navigation.getCurrentRoute())?.routeName).toBe("General")
  api.db.save("User", { id, type: UserType.USER })
})

test("the scroll position stays the same when other rooms move up", async () => {
  // Each room is newer than the one before, so Room 39 ends up on top and Room 20 about halfway
  // down.
  for (let index = 0; index < 40; index += 1) save(`Room ${index}`)
  const list = page.getByTestId("groups_list").element()
  // The list must be much taller than 1200 pixels, or the scroll position below would be cut off.
  await expect.poll(() => list.scrollHeight).toBeGreaterThan(3000)
  list.scrollTop = 1200
  await expect.element(row("Room 20")).toBeInViewport()
  const settle = () => new Promise((resolve) => setTimeout(resolve, 300))
  await settle()
  const top = () => row("Room 20").element().getBoundingClientRect().top
  const before = top()
  // Room 3 is below the visible part and moves to the top. This pushes Room 20 down by one row, so
  // the list has to scroll by the same amount.
  save("Room 3")
  await settle()
  // With 0 digits, the difference must be less than half a pixel.
  expect(top()).toBeCloseTo(before, 0)
  // Now the watched room itself moves to the top. Its row leaves the DOM, and its neighbor Room 19
  // stays in view, so the list doesn't follow the moved room.
  save("Room 20")
  await expect.element(row("Room 20")).not.toBeInTheDocument()
  await expect.element(row("Room 19")).toBeInViewport()
})
