/*
 * Runs the screen for paid posts in a browser against a local service, from typing and pricing to
 * the message in the database. The session of Ann is shared by all tests, but each test gets a new
 * room with "Draft" typed into its chat, so that drafts and messages can be counted per room. The
 * locators and helpers at the top read the current room when they are used. Leaving with
 * `Navigation.reset` closes the screen without a question, which is how the tests keep a draft for
 * later.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { Api } from "@/data/services"
import { whenSynced } from "@/data/services/testSession"
import {
  generateId,
  Localization,
  MessageState,
  MessageType,
  PaidVariant,
  PaymentRule,
  RoomType,
} from "@/foundation"
import { ignoreSecondTaps } from "@/platform/inputs"
import { Navigation } from "@/platform/navigation"
import { renderRouter } from "@/shell/testRouter"
import { control, type SignedIn, signIn } from "@/testing/localService"
import { messagesOf } from "../composer/testRoom"

// Otherwise, the second click of a double click on "Send" would send the draft in the chat.
ignoreSecondTaps()

const api = Api.getInstance()
/**
 * Filled anew before each test. The helpers read the ids when they are called, so the object must
 * be changed in place.
 */
const room = { roomId: "", topicId: "" }
const onSend = vi.fn()
let ann: SignedIn
beforeAll(async () => {
  await Localization.setLocale("en")
  ann = await signIn("Ann")
  await api.initSession({ token: ann.token })
  await whenSynced(api)
})
beforeEach(async () => {
  // Also removes the implementation that the first test sets.
  onSend.mockReset()
  const { data } = await api.http.createRoom({ type: RoomType.GROUP, name: "Kitchen" })
  await api.syncRooms()
  room.roomId = data.id
  // The topic comes from the local database, so the rooms have to be synced first.
  room.topicId = api.db.getCollection("Topic").filtered("roomId == $0", data.id)[0]!.id
  renderRouter()
  await Navigation.reset("General")
  await Navigation.navigate("RoomChat", room)
  // This text stays unsent in the composer of the chat. Later checks of the drafts show whether
  // the paid post leaves it alone.
  await page.getByTestId("chat_message_input").fill("Draft")
})

const composer = page.getByTestId("paid_post_screen")
const field = composer.getByTestId("chat_message_input")
const price = (name: string) => composer.getByRole("radio", { name })
const amount = composer.getByRole("textbox", { name: "Viewing cost" })
const ok = composer.getByRole("button", { name: "OK" })
const send = composer.getByRole("button", { name: "Send" })
const dialog = page.getByRole("alertdialog")

/**
 * Without a `messageId` the screen starts a new post, with one it edits that post. Resolves when
 * the text field is visible, so the next step can type at once.
 */
const open = async (type: PaidVariant = PaidVariant.MESSAGE, messageId?: string) => {
  const { roomId, topicId } = room
  await Navigation.navigate("PaidPostMessage", { roomId, topicId, type, messageId, onSend })
  await expect.element(field).toBeVisible()
}
const closed = () => expect.element(composer).not.toBeInTheDocument()
const posts = () => messagesOf(room.roomId).snapshot()
/**
 * Retries until the room has exactly one message and that message matches, then returns it. An
 * edit therefore has to change the existing post instead of adding another.
 */
const arrived = (post: object) =>
  vi.waitFor(() => {
    expect(posts()).toHaveLength(1)
    expect(posts()[0]).toMatchObject(post)
    return posts()[0]!
  })
/**
 * The name of the radio button is built from a whole number: 1 becomes "$1.00". An amount with
 * cents wouldn't work here, as 2.5 would become "$2.5.00".
 */
const publish = async (viewCost = 3) => {
  await open()
  await price(`$${viewCost}.00`).click()
  await field.fill("Recipe")
  await send.click()
  await closed()
  return arrived({ state: MessageState.NEW, viewCost })
}

test("a paid post is sent once, for the price that is shown", async () => {
  await open()
  await expect.element(price("$3.00")).toBeChecked()
  await price("Custom").click()
  await expect.element(amount).toHaveFocus()
  // Each new text has to enable the button again, otherwise the next click would wait for a
  // disabled button.
  for (const refused of ["0.5", "1000", ""]) {
    await amount.fill(refused)
    await ok.click()
    await expect.element(ok).toBeDisabled()
    await expect.element(composer.getByRole("alert")).toBeVisible()
  }
  // Typed key by key: the comma turns into a point, and the third decimal is dropped.
  await userEvent.type(amount, "2,509")
  await expect.element(amount).toHaveValue("2.50")
  // Continuing below takes over the price.
  await field.click({ force: true })
  await expect.element(price("$2.50")).toBeChecked()
  // The keys go to the element with the focus. The text arrives only if the press on the cover,
  // which lies over the composer while a price is typed, has moved the focus to the text field.
  // The click above is forced because of that cover.
  await userEvent.keyboard("Recipe")
  // `onSend` must run after the screen has gone, not while it is closing.
  onSend.mockImplementation(() => expect(composer.query()).toBeNull())
  await send.dblClick()
  await vi.waitFor(() => expect(onSend).toHaveBeenCalledOnce())
  expect((await Navigation.getCurrentRoute())?.routeName).toBe("RoomChat")
  const { paymentRule, currency } = await arrived({ state: MessageState.NEW, viewCost: 2.5 })
  expect({ paymentRule, currency }).toEqual({ paymentRule: PaymentRule.PAID, currency: "USD" })
})

test("a post for subscribers has no price, and leaving it asks first", async () => {
  await open(PaidVariant.SUBSCRIPTION)
  expect(composer.getByRole("radio").query()).toBeNull()
  await field.fill("News")
  history.back()
  await dialog.getByRole("button", { name: "No" }).click()
  await expect.element(field).toHaveValue("News")
  await send.click()
  await arrived({ state: MessageState.NEW, paymentRule: PaymentRule.SUBSCRIPTION, viewCost: null })
  await closed()

  // Nothing has been written in this new post, so going back closes it without a dialog. The draft
  // in the chat doesn't count.
  await open()
  await composer.getByRole("button", { name: "Go back" }).click()
  await closed()
})

test("text and price survive a restart of the client, until the user discards them", async () => {
  // Contains the draft of the chat as well as those of paid posts.
  const drafts = () => api.getDraftMessages(room)[0]!.map(({ content }) => content?.message)
  await open()
  await price("$10.00").click()
  await field.fill("Recipe")
  // The draft has to be stored before the session ends, or there would be nothing to restore.
  await vi.waitFor(() => expect(drafts()).toContain("Recipe"))
  // Closes all screens without a question.
  await Navigation.reset("General")
  await api.destroySession(false)
  await api.initSession({ token: ann.token })
  await whenSynced(api)
  await Navigation.navigate("RoomChat", room)
  await expect.element(page.getByTestId("chat_message_input")).toHaveValue("Draft")

  await open()
  await expect.element(field).toHaveValue("Recipe")
  await expect.element(price("$10.00")).toBeChecked()
  history.back()
  await dialog.getByRole("button", { name: "Yes" }).click()
  await closed()
  // Discarding the paid post leaves the draft of the chat in place.
  expect(drafts()).toEqual(["Draft"])
  await open()
  await expect.element(field).toHaveValue("")
})

test("the draft of a new post and the one of an edit keep their own prices", async () => {
  const { id } = await publish(1)
  const drafts = () =>
    api.getDraftMessages(room)[0]!.map(({ content, viewCost }) => [content?.message, viewCost])
  // Changes only the price of the edit, from 1 to 3. The draft must keep the new price even though
  // the text is the same.
  await open(PaidVariant.MESSAGE, id)
  await price("$3.00").click()
  await Navigation.reset("General")
  await Navigation.navigate("RoomChat", room)
  await open(PaidVariant.MESSAGE, id)
  await expect.element(price("$3.00")).toBeChecked()
  history.back()
  await dialog.getByRole("button", { name: "Yes" }).click()
  await closed()

  await open()
  await price("$10.00").click()
  await field.fill("Menu")
  // The new post now has its own draft, with 10 as its price, while the published post still costs
  // 1.
  await vi.waitFor(() => expect(drafts()).toContainEqual(["Menu", 10]))
  await Navigation.reset("General")
  await Navigation.navigate("RoomChat", room)

  // Older versions of the client have stored edits without their price.
  const edit = { editedId: id, type: MessageType.TEXT, state: MessageState.DRAFT }
  await api.addRoomMessage({ ...room, ...edit, content: { message: "Better recipe" } })
  await open(PaidVariant.MESSAGE, id)
  await expect.element(field).toHaveValue("Better recipe")
  // The stored edit has no price, so the one of the published post is shown.
  await expect.element(price("$1.00")).toBeChecked()
  await send.click()
  await closed()
  // Sending the edit removes only its own draft. The draft of the chat has no price.
  expect(drafts()).toEqual([
    ["Menu", 10],
    ["Draft", null],
  ])
})

test("the new text of a deleted post can become another paid post", async () => {
  const { id } = await publish()
  await open(PaidVariant.MESSAGE, id)
  await price("$10.00").click()
  await field.fill("Better recipe")
  // Waits for two drafts, the one of the chat and the one of the edit. Without the stored edit,
  // its text would be lost with the post.
  await vi.waitFor(() => expect(api.getDraftMessages(room)[0]).toHaveLength(2))
  await Navigation.reset("General")
  await api.deleteMessages({ ids: [id] })
  await Navigation.navigate("RoomChat", room)
  // Opened without a `messageId`, the screen still takes over the text and the price of the
  // orphaned edit.
  await open()
  await expect.element(composer).toHaveTextContent("The message you were editing was deleted.")
  await expect.element(field).toHaveValue("Better recipe")
  await expect.element(price("$10.00")).toBeChecked()
})

test("an edit changes text and price once, and a refused edit can be continued", async () => {
  const { id } = await publish()
  await open(PaidVariant.MESSAGE, id)
  await expect.element(field).toHaveValue("Recipe")
  await price("$10.00").click()
  await field.fill("Better recipe")
  await send.dblClick()
  const content = { message: "Better recipe" }
  await arrived({ state: MessageState.EDITED, viewCost: 10, content })
  await closed()

  // The faults have to be set before the connection is dropped, so that the client can't reconnect
  // in between. While the socket is down, the edit goes out as a PUT request, which the service
  // refuses with "Too late".
  await control("fault", ann, { frame: "CONNECT", drop: true })
  await control("fault", ann, { request: "PUT /v1/rooms/*", status: 400, message: "Too late" })
  await control("drop", ann)
  await vi.waitFor(() => expect(api.socket?.connected).toBe(false))
  await open(PaidVariant.MESSAGE, id)
  await field.fill("Best recipe")
  await send.click()
  await expect.element(dialog).toHaveTextContent("Too late")
  await dialog.getByRole("button").click()
  // The screen had closed on sending. After the refusal it opens again with the refused text,
  // while the stored post keeps its former content.
  await expect.element(field).toHaveValue("Best recipe")
  await arrived({ viewCost: 10, content })
  // The faults have to go before the client reconnects, because the next tests use the same
  // session.
  await control("clear-faults", ann)
  api.socket?.reconnect()
  await vi.waitFor(() => expect(api.socket?.connected).toBe(true))
})

test("a post that has failed is sent again for the new price", async () => {
  const [id, now] = [generateId(), new Date()]
  // Written straight into the local database, as a post that couldn't be sent.
  api.db.save("Message", {
    ...room,
    id,
    type: MessageType.TEXT,
    state: MessageState.FAILED,
    creatorId: String(ann.id),
    created: now,
    modified: now,
    content: { message: "Recipe" },
    paymentRule: PaymentRule.PAID,
    viewCost: 10,
  })
  const add = vi.spyOn(api, "addMessage")
  await open(PaidVariant.MESSAGE, id)
  await expect.element(price("$10.00")).toBeChecked()
  await price("$1.00").click()
  await send.click()
  await vi.waitFor(() => expect(add).toHaveBeenCalledOnce())
  // The same id shows that the failed post itself is sent again, with 1 instead of 10 as its
  // price.
  expect(add.mock.lastCall?.[0]).toMatchObject({ ...room, id, viewCost: 1 })
})

test("the chat follows a post to its new topic, even if creating it takes longer than closing", async () => {
  await page.getByTestId("chat_message_input").fill("")
  await api.updateRoom({ id: room.roomId, paymentRule: PaymentRule.PAID })
  await page.getByRole("button", { name: "Monetize" }).click()
  await page.getByText("Paid Post").click()
  // Delays the creation of the topic by 1.5 seconds, so that the screen closes first and the chat
  // has to switch to the topic afterwards.
  await control("fault", ann, { request: "POST /v1/rooms/*/topics", delay: 1500, times: 1 })
  await field.fill("Cake #baking")
  await send.click()
  await closed()
  await expect.element(page.getByTestId("room_sub-title")).toHaveTextContent("#baking")
  await expect.element(page.getByTestId("messages_list")).toHaveTextContent("Cake #baking")
})
