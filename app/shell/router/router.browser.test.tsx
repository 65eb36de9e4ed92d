/*
 * Exercises the router in a real browser with a signed-in session, checking the open screens, the
 * address, the browser's history and what is visible during transitions. One sign-in supplies the
 * room and topic that the tests share, while a fresh router is rendered and reset to the home
 * screen before each test. The tests then move with `Navigation`, with links or with the browser's
 * own back button. Effects that arrive later are polled; transitions are sampled frame by frame,
 * which is why those navigations are started without being awaited.
 */
import { StrictMode } from "react"
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from "vitest"
import { page } from "vitest/browser"
import { Api } from "@/data/services"
import { whenSynced } from "@/data/services/testSession"
import { Localization, openUniversalLink, URI_PREFIX } from "@/foundation"
import { AlertHost } from "@/platform/dialogs"
import { Navigation } from "@/platform/navigation"
import { editValue } from "@/screens/edit"
import { signIn } from "@/testing/localService"
import { render } from "@/testing/render"
import { NavigationProvider } from "."

let roomId: string
let topicId: string
beforeAll(async () => {
  const api = Api.getInstance()
  await api.initSession({ token: (await signIn()).token })
  // The rooms and topics are read synchronously below, so the data has to be there first;
  // otherwise the `!` assertions would hide an undefined value.
  await whenSynced(api)
  roomId = api.getRooms()[0]!.at(0)!.id
  topicId = api.getTopicsByRoom({ roomId })[0]!.at(0)!.id
})

/**
 * Undefined while no router is mounted, which the last test relies on.
 */
const current = async () => (await Navigation.getCurrentRoute())?.routeName
/**
 * `history.back()` returns before the browser has gone back, so the result has to be polled.
 */
const back = async (expected: string) => {
  history.back()
  await expect.poll(current).toBe(expected)
}

beforeEach(async () => {
  render(
    <StrictMode>
      <NavigationProvider />
      <AlertHost />
    </StrictMode>,
  )
  await Navigation.reset("General")
})

test("the browser's back button closes one screen after the other, and the address changes with them", async () => {
  await Navigation.navigate("RoomChat", { roomId, topicId })
  expect(location.pathname).toBe(`/room/${roomId}/${topicId}`)
  await Navigation.navigate("RoomInfo", { roomId })
  editValue({ title: "Name", value: "Boats" })
  await expect.poll(current).toBe("Edit")
  // `Edit` can't be opened by links (`from: "screens"`), and the address stays that of the screen
  // below it.
  expect(location.pathname).toBe(`/room/info/${roomId}`)
  await back("RoomInfo")
  await back("RoomChat")
  await expect.poll(() => location.pathname).toBe(`/room/${roomId}/${topicId}`)
  await back("General")
  await expect.poll(() => location.pathname).toBe("/")
})

/**
 * A locator searches again at each use, so this one constant serves every question that appears
 * later.
 */
const question = page.getByRole("alertdialog", { name: "Leave without saving?" })
const answer = (label: string) => question.getByRole("button", { name: label }).click()

test("a screen with unsaved work stays open below others, and only closes after a question", async () => {
  const name = page.getByTestId("topic_name")
  /** Closed screens remove their own entries from the browser's history a little later. */
  const whenEntriesRemoved = () => expect.poll(() => history.state.interceptors).toBe(2)
  await Navigation.navigate("RoomInfo", { roomId })
  await Navigation.navigate("RoomAddTopic", { roomId })
  await name.fill("Boats")

  // The link opens the chat above the unsaved form. Going home then closes the chat, but stops at
  // the form.
  await openUniversalLink(`${URI_PREFIX}room/${roomId}/${topicId}`)
  await expect.poll(current).toBe("RoomChat")
  await Navigation.navigate("General")
  expect(await current()).toBe("RoomAddTopic")
  await Localization.setLocale("de")
  await expect
    .element(page.getByTestId("room_add_topic_screen_title"))
    .toHaveTextContent("Neues Thema hinzufügen")
  // The title has been translated while the input still has its text, so changing the language
  // must not mount the form anew.
  await expect.element(name).toHaveValue("Boats")
  await Localization.setLocale("en")
  await expect.element(question).not.toBeInTheDocument()

  // A back step taken too early would use up an entry of a screen that is already closed, and not
  // reach the form.
  await whenEntriesRemoved()
  history.back()
  await answer("No")
  // Two attempts to leave follow each other, but a single "No" must settle both, with no second
  // question left behind.
  await Navigation.navigate("General")
  await Navigation.back()
  await answer("No")
  await expect.element(question).not.toBeInTheDocument()
  expect(await current()).toBe("RoomAddTopic")

  await Navigation.back()
  await expect.element(question).toBeVisible()
  // Opening another screen withdraws the pending question. The form stays open below, so the next
  // step back only closes the help screen.
  await Navigation.navigate("HelpAndInformation")
  await expect.element(question).not.toBeInTheDocument()
  await Navigation.back()
  await whenEntriesRemoved()
  history.back()
  await answer("Yes")
  await expect.poll(current).toBe("RoomInfo")

  // Typing and deleting a text isn't a change.
  await Navigation.navigate("RoomAddTopic", { roomId })
  await name.fill("Boats")
  await name.fill("")
  await Navigation.back()
  expect(await current()).toBe("RoomInfo")
})

test("a chat leads back to the home screen, and stays open below others during an interruption", async () => {
  const names = async () => (await Navigation.getRoutes()).map(({ routeName }) => routeName)
  await Navigation.navigate("HelpAndInformation")
  await Navigation.navigate("RoomChat", { roomId, topicId })
  // Both screens are in the same layer, so opening the chat doesn't close the help screen by
  // itself. It is polled until the middle is gone: General, HelpAndInformation, RoomChat becomes
  // General, RoomChat.
  await expect.poll(names).toEqual(["General", "RoomChat"])
  await Navigation.navigate("RoomInfo", { roomId })
  // The request for which the user waits ends with the session.
  await Navigation.navigate("AppLoading", { disableBackGesture: true })
  await Navigation.suspend("1")
  // The account gets lost again before its screens are back.
  await Navigation.suspend("1")
  // One call must undo both interruptions: the second must not replace the remembered screens with
  // the loader. The loader itself isn't restored.
  await Navigation.resume("1")
  await expect.element(page.getByTestId("messages_list")).toBeInTheDocument()
  expect(await names()).toEqual(["General", "RoomChat", "RoomInfo"])
})

test("a screen stays visible until the next one has covered it", async () => {
  await Navigation.navigate("RoomChat", { roomId, topicId })
  // Until its own entrance has ended.
  await new Promise((resolve) => setTimeout(resolve, 400))
  const opened = Navigation.navigate("RoomInfo", { roomId })
  const opacities: number[] = []
  // Samples each frame of the entrance. At an opacity of 0.4 the chat must still be visible; at
  // 0.95 it may already be hidden, so the check is skipped and the loop ends.
  while ((opacities.at(-1) ?? 0) < 0.9) {
    await new Promise(requestAnimationFrame)
    // The home screen comes first in the document and is dropped, which leaves the chat and, once
    // mounted, the room's info.
    const [chat, info] = [...document.querySelectorAll("[role=main]")].slice(1)
    if (!info) continue
    opacities.push(Number(getComputedStyle(info).opacity))
    if (opacities.at(-1)! < 0.9) expect(getComputedStyle(chat!).visibility).toBe("visible")
  }
  await opened
})

test("back from a chat, the home screen shows the rooms at once, not the tab that was open before", async () => {
  const selected = () =>
    document.querySelector("[role=tab][aria-selected=true]")?.getAttribute("data-testid")
  await Navigation.navigate("General", { routeKey: "Settings" })
  await expect.poll(selected).toBe("Settings_tab")
  await Navigation.navigate("RoomChat", { roomId, topicId })
  await expect.element(page.getByTestId("messages_list")).toBeInTheDocument()
  const chat = document.querySelector("[data-testid=messages_list]")!.closest("main")!
  const tabs: unknown[] = []
  // The home screen is already open, so it is reused and only its `routeKey` changes from
  // "Settings" to "Rooms".
  const returned = Navigation.navigate("General", { routeKey: "Rooms" })
  while (chat.isConnected) {
    await new Promise(requestAnimationFrame)
    // A closed screen first moves away, and is removed later.
    if (!chat.isConnected || chat.getBoundingClientRect().right <= 0) tabs.push(selected())
  }
  await returned
  // The set makes the number of frames irrelevant, but it also fails if no frame was sampled.
  expect(new Set(tabs)).toEqual(new Set(["Rooms_tab"]))
})

test("the home screen stays visible until a chat has its messages", async () => {
  Navigation.navigate("RoomChat", { roomId, topicId })
  const backgrounds = new Set<string>()
  while (!document.querySelector("[data-testid=messages_list]")) {
    await new Promise(requestAnimationFrame)
    const title = document.querySelector("[data-testid=room_title]")
    // Only the state in between counts: the title is there, but the input isn't yet.
    if (!title || document.querySelector("[data-testid=chat_message_input]")) continue
    backgrounds.add(getComputedStyle(title.closest("main")!).backgroundColor)
    expect(getComputedStyle(document.querySelector("main")!).visibility).toBe("visible")
  }
  // Exactly one value, fully transparent, is expected. An empty list would fail too, so the state
  // in between must have been seen.
  expect([...backgrounds]).toEqual(["rgba(0, 0, 0, 0)"])
})

test("while the code of a screen is being loaded, the screen below stays instead of a loader", async () => {
  const screens = () => [...document.querySelectorAll("[role=main]")]
  // Observing starts before the navigation, to read the opacity as soon as a second screen is
  // inserted.
  const opacity = new Promise((resolve) => {
    const observer = new MutationObserver(() => {
      if (screens().length < 2) return
      observer.disconnect()
      resolve(getComputedStyle(screens()[1]!).opacity)
    })
    observer.observe(document.body, { childList: true, subtree: true })
  })
  // No other test opens this screen.
  Navigation.navigate("PrivacyAndSecurity")
  expect(await opacity).toBe("0")
  const [home, privacy] = screens()
  await expect.poll(() => getComputedStyle(privacy!).opacity).toBe("1")
  await expect.poll(() => getComputedStyle(home!).visibility).toBe("hidden")
})

test("screens that close by themselves leave no entries in the browser's history", async () => {
  await Navigation.navigate("RoomTopics", { roomId })
  await Navigation.navigate("RoomInfo", { roomId })
  await Navigation.navigate("RoomChat", { roomId })
  // The path of `RoomChat` needs a topic, so the address is complete only after this.
  await Navigation.setParams({ topicId })
  await Navigation.skipRoutesInTheMiddle()
  // The address should stay the same while entries are removed, so there is no change to poll for.
  await new Promise((resolve) => setTimeout(resolve, 300))
  expect(location.pathname).toBe(`/room/${roomId}/${topicId}`)
  await back("General")
  await expect.element(page.getByTestId("home_screen")).toBeVisible()
})

test("a screen opens and closes even if the user leaves the page before the next paint", async () => {
  // The callbacks are never called, so a navigation that waited for a frame alone would never
  // finish.
  const paint = vi.spyOn(window, "requestAnimationFrame").mockReturnValue(0)
  onTestFinished(() => paint.mockRestore())
  await Navigation.navigate("RoomInfo", { roomId })
  await Navigation.back()
  expect(await current()).toBe("General")
})

test("an answer that arrives while a screen is closing opens nothing", async () => {
  // The promise's executor runs at once, so the placeholder is replaced before anything can call
  // it.
  let answer = () => {}
  const answered = new Promise<void>((resolve) => {
    answer = resolve
  })
  const { call } = Api.getInstance()
  const request = vi.spyOn(call, "createAccount").mockReturnValue(answered as never)
  // The closed screen disappears with the next paint, but stays mounted for a second.
  const paint = vi.spyOn(window, "requestAnimationFrame")
  onTestFinished(() => {
    request.mockRestore()
    paint.mockRestore()
  })
  await Navigation.navigate("AuthMethod", { method: "phone" })
  await page.getByTestId("phone_container_input").fill("+4915112345678")
  await page.getByTestId("go_button").click()
  // The request must be under way before the screen closes, or the answer wouldn't arrive during
  // the closing.
  await expect.poll(() => request.mock.calls.length).toBe(1)
  // Up to here the spy passes calls on to the browser. From now on no frame comes, which holds the
  // screen in its closing state.
  paint.mockReturnValue(0)
  // Not awaited yet, so that the answer falls between the start and the end of the closing.
  const closed = Navigation.back()
  answer()
  await closed
  expect(await current()).toBe("General")
})

test("keyboards and screen readers can't reach a covered screen", async () => {
  await Navigation.navigate("RoomTopics", { roomId })
  await Navigation.navigate("RoomInfo", { roomId })
  const wayBack = page.getByRole("button", { name: "Go back" })
  // Queries by role skip inaccessible elements, so a second button would mean that the covered
  // screen can still be reached.
  await expect.poll(() => wayBack.elements()).toHaveLength(1)
  await back("RoomTopics")
  await expect.poll(() => wayBack.elements()).toHaveLength(1)
})

test("links open the profile of a signed-in user, but not the sign-in screens", async () => {
  expect(await openUniversalLink(`${URI_PREFIX}auth/phone`)).toBe(false)
  // The profile isn't among the sign-in routes, so the link is accepted and the home screen stays
  // open below it.
  expect(await openUniversalLink(`${URI_PREFIX}settings/Rooms`)).toBe(true)
  await expect.poll(current).toBe("SettingsViewerProfile")
  await expect.element(page.getByTestId("home_screen")).not.toBeVisible()
  await back("General")
})

test("navigation without a mounted router waits for the next one", async () => {
  render(null)
  // Awaiting this here would block the test, because the move only completes after the router is
  // rendered below.
  const moved = Navigation.navigate("RoomInfo", { roomId })
  expect(await current()).toBeUndefined()
  render(<NavigationProvider />)
  await moved
  expect(await current()).toBe("RoomInfo")
})
