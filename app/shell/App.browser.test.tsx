/*
 * Runs the whole `App` in a browser against a local service, and checks which screen the user ends
 * up on. Before each test, a fresh sign-in leaves its token in the shared storage, where the
 * client finds it at the start. `control` then makes the service fail, drop connections or sign
 * the user out, while the tests follow the route, the page and the local database. `ann` and the
 * `Api` instance are shared by the tests, so the session is closed and the storage is cleared
 * after each one.
 */
import { StrictMode } from "react"
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { HttpClient } from "@/data/protocol"
import { Api } from "@/data/services"
import {
  API_ENDPOINT,
  MessageState,
  MessageType,
  PaidVariant,
  REFERRAL_LINK,
  RoomType,
  SharedStorage,
  STORAGE_KEY_AUTH,
  Storage,
  TabStorage,
} from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { control, type SignedIn, signIn } from "@/testing/localService"
import { render } from "@/testing/render"
import { App } from "./App"

/**
 * This is the instance that `App` uses too, so the tests can read its database and emit its
 * events.
 */
const api = Api.getInstance()
let ann: SignedIn

/**
 * Strict mode runs effects twice in development, which exposes a start that isn't prepared for a
 * second call.
 */
const start = () =>
  render(
    <StrictMode>
      <App />
    </StrictMode>,
  )
/**
 * Polls, because the navigation finishes some time after the call or event that causes it.
 */
const shows = (name: string) =>
  expect.poll(async () => (await Navigation.getCurrentRoute())?.routeName).toBe(name)
/**
 * Without `times`, the fault stays until "clear-faults". `settings` picks its kind, such as a
 * status, a body or a dropped connection.
 */
const failProfile = (settings: object) =>
  control("fault", ann, { request: "GET /v1/accounts/profile", ...settings })

beforeEach(async () => {
  ann = await signIn()
  await SharedStorage.setItem(STORAGE_KEY_AUTH, ann.token)
})
afterEach(async () => {
  // The order matters: the session ends while `App` is still mounted, because the redirect to the
  // greeting needs its navigation.
  await api.destroySession(true)
  // Wait for the redirect. Otherwise, it would happen during the next test.
  await shows("AuthGreeting")
  render(null)
  await Storage.clear()
})

test("opens the home screen for a signed-in user, and the greeting after signing out", async () => {
  const starts = vi.spyOn(api, "getProfile")
  start()
  await shows("General")
  // One profile request is expected although strict mode runs the effects twice.
  expect(starts).toHaveBeenCalledOnce()
  expect(api.appReady).toBe(true)
  await api.destroySession(true)
  await shows("AuthGreeting")
})

test("a notification that is tapped while the account closes opens nothing in the next one", async () => {
  start()
  await shows("General")
  const { id, token } = await signIn("Ben")
  await api.addStoredAccount(String(id), token)
  // The listener navigates at the moment the old session ends, which is when a late tap would do
  // harm.
  const tap = () => void Navigation.navigate("AppointmentCalendar")
  const { remove } = api.emitter.addListener("onSessionEnding", tap)
  await api.switchAccount(String(id))
  remove()
  await shows("General")
  // A single route shows that the calendar wasn't left in the stack below or above the home
  // screen.
  expect(await Navigation.getRoutes()).toHaveLength(1)
})

test("asks the user to sign in again if the server rejects the token", async () => {
  await failProfile({ status: 401 })
  start()
  await shows("AuthGreeting")
  // The rejected token stays in the storage. Being sent to the greeting doesn't delete it.
  expect(await SharedStorage.getItem(STORAGE_KEY_AUTH)).toBe(ann.token)
})

test("the user continues where they were after another tab has released the account", async () => {
  start()
  await shows("General")
  // The topics arrive after the home screen is shown, so reading the collection at once could find
  // it empty.
  await expect.poll(() => api.db.getCollection("Topic").length).toBeGreaterThan(0)
  const { roomId, id: topicId } = api.db.getCollection("Topic").at(0)!
  await Navigation.navigate("RoomChat", { roomId, topicId })
  await Navigation.navigate("RoomAddTopic", { roomId })
  const name = page.getByTestId("topic_name")
  await name.fill("Boats")
  // A second `Api` with its own HTTP client plays the other tab. Its `takeOver` takes the account
  // from this tab, which then offers "Use here".
  const otherTab = new Api(new HttpClient()).setBaseURL(API_ENDPOINT)
  await otherTab.initSession({ takeOver: true })
  await page.getByRole("button", { name: "Use here" }).click()
  await shows("RoomAddTopic")
  await expect.element(name).toHaveValue("Boats")
  await name.fill("")
  await Navigation.back()
  // The chat below the form must have kept its parameters too, not just the form on top.
  expect((await Navigation.getCurrentRoute())?.params).toMatchObject({ roomId, topicId })
  await expect.element(page.getByTestId("room_title")).toBeVisible()
})

test("a paid post that another tab has sent can't be sent again in this one", async () => {
  start()
  await shows("General")
  const { data } = await api.createRoom({ type: RoomType.GROUP, name: "Kitchen" })
  const room = { roomId: data.id, topicId: data.topics![0]!.id }
  await Navigation.navigate("PaidPostMessage", { ...room, type: PaidVariant.MESSAGE })
  const field = page.getByTestId("chat_message_input")
  await field.fill("Recipe")
  // The draft must be stored before the other instance starts, since that one reads it from its
  // own `getDraftMessages`.
  await expect.poll(() => api.getDraftMessages(room)[0]).toHaveLength(1)
  const otherTab = new Api(new HttpClient()).setBaseURL(API_ENDPOINT)
  await otherTab.initSession({ takeOver: true })
  const { id, content } = otherTab.getDraftMessages(room)[0]!.at(0)!
  // Sending under the draft's `id` turns the same record into a sent message. The field in this
  // tab must therefore be empty once the account is back.
  await otherTab.addRoomMessage({ ...room, id, type: MessageType.TEXT, content })
  await page.getByRole("button", { name: "Use here" }).click()
  await shows("PaidPostMessage")
  await expect.element(field).toHaveValue("")
  // Discarding another text doesn't delete that post.
  await field.fill("Recipes")
  history.back()
  await page.getByRole("alertdialog").getByRole("button", { name: "Yes" }).click()
  await expect.element(field).not.toBeInTheDocument()
  expect(api.db.getById("Message", id)).toMatchObject({ state: MessageState.NEW })
})

test("restarts when the account is signed out remotely, and keeps unsent messages", async () => {
  start()
  await shows("General")
  // Each fault hits one request. The 401 is used up by the salt request below, and the 521 waits
  // for the next profile request.
  await control("fault", ann, { request: "GET /v1/encryption-salt", status: 401, times: 1 })
  await failProfile({ status: 521, times: 1 })
  const { db } = api
  await expect.poll(() => db.getCollection("Room").length).toBeGreaterThan(0)
  const roomId = db.getCollection("Room").at(0)!.id
  const message = { id: "1234567890123456", roomId, content: { message: "Not yet sent" } }
  // A failed message exists on this device alone, so it would be lost if the restart deleted the
  // local data.
  await api.addRoomMessage({ ...message, type: MessageType.TEXT, state: MessageState.FAILED })
  await api.http.getEncryptionSalt().catch(() => {})
  await control("drop", ann)
  await vi.waitFor(() => expect(api.socket?.connected).toBe(true))
  // `toBe` compares identity: the same database object means that the session was not restarted.
  expect(api.db, "one refused request, or a service that fails, is no reason").toBe(db)

  await control("sign-out", ann)
  await shows("AuthGreeting")
  // The same phone number leads back to the same account, whose database must still hold the
  // message.
  await api.initSession({ token: (await signIn("Ann", ann.phone)).token })
  expect(api.db.getById("Message", message.id)).toMatchObject({ state: MessageState.FAILED })
})

test("starts automatically when the service is reachable again", async () => {
  await failProfile({ drop: true })
  start()
  await shows("AuthGreeting")
  await expect.element(page.getByText("Waiting for network")).toBeVisible()
  // The user opens the sign-in screen and comes back. This must not discard the session.
  await Navigation.navigate("AuthMethod", { method: "phone" })
  await control("clear-faults", ann)
  // The first event arrives while the sign-in screen is open, the second after the return to the
  // greeting. The home screen must follow in the end.
  dispatchEvent(new Event("online"))
  await Navigation.back()
  dispatchEvent(new Event("online"))
  await shows("General")
})

// Each row has a name, the text that the user should see, and a function that causes the problem
// and returns the one that ends it.
test.each([
  [
    "the page of another network",
    "This network may want you to sign in to it first.",
    async () => {
      await failProfile({ status: 200, body: "<html>Welcome to our hotel</html>" })
      return () => control("clear-faults", ann)
    },
  ],
  [
    "a full device",
    "This device has no space left",
    async () => {
      // Every write to IndexedDB now throws the error that browsers use for an exhausted quota.
      const put = vi.spyOn(IDBObjectStore.prototype, "put").mockImplementation(() => {
        throw new DOMException("Full", "QuotaExceededError")
      })
      return () => put.mockRestore()
    },
  ],
])("reports %s, and starts once the problem is solved", async (_, text, obstruct) => {
  const clear = await obstruct()
  start()
  await expect.element(page.getByText(text)).toBeVisible()
  await clear()
  dispatchEvent(new Event("online"))
  await shows("General")
})

test("the maintenance screen covers the others, and what the user has entered is there afterwards", async () => {
  start()
  await shows("General")
  const { data } = await api.createRoom({ type: RoomType.GROUP, name: "Harbour" })
  await Navigation.navigate("RoomAddTopic", { roomId: data.id })
  const name = page.getByTestId("topic_name")
  await name.fill("Boats")
  // One GET request gets the 521, and the failed call below is enough to bring up the maintenance
  // screen.
  await control("fault", ann, { request: "GET /v1/*", status: 521, times: 1 })
  await api.http.getProfile().catch(() => {})
  await expect.element(page.getByText("We'll be back soon!")).toBeVisible()
  // The field is hidden but still mounted. If it were removed, the text couldn't be there after
  // the event that ends the maintenance.
  await expect.element(name).not.toBeVisible()
  api.emitter.emit("onErrorHandling", "503")
  await expect.element(name).toBeVisible()
  await expect.element(name).toHaveValue("Boats")
})

test("asks a new user for a name, and keeps the link that the user followed in a tab that is closed", async () => {
  // Replaces the account from `beforeEach`, so its token has to be stored again before the start.
  ann = await signIn("")
  await SharedStorage.setItem(STORAGE_KEY_AUTH, ann.token)
  // The link is put in the device's storage and not in `TabStorage`, as if an earlier tab had left
  // it there.
  await Storage.setItem(REFERRAL_LINK, "pelno://room/7")
  start()
  await shows("SettingsViewerProfile")
  expect((await Navigation.getCurrentRoute())?.params).toEqual({ linkOpen: "pelno://room/7" })
  // Opening the link used up the tab's copy. The device's copy goes later, after
  // `onAuthenticated`, so closing the tab before that doesn't lose the link.
  expect(TabStorage.getItem(REFERRAL_LINK)).toBeUndefined()
  api.emitter.emit("onAuthenticated", api.currentUser, true)
  await expect.poll(() => Storage.getItem(REFERRAL_LINK)).toBeUndefined()
})
