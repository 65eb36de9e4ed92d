/*
 * Runs the forward and share screens against a local service with two signed-in accounts. Ann's
 * session is the one the screens use, and Ben's separate session reads what arrives, which shows
 * that a message has really left Ann's client. The setup creates two group rooms, `from` and `to`,
 * that all tests share, so messages and topics pile up and each test has to tell its own from
 * earlier ones. Shared files are checked for their delivery and for their removal afterwards.
 */
import { beforeAll, beforeEach, expect, test } from "vitest"
import { page, userEvent } from "vitest/browser"
import { Api } from "@/data/services"
import { openSession, whenSynced } from "@/data/services/testSession"
import { Localization, MessageType, PaymentRule, RoomType } from "@/foundation"
import { listFolder, makePickedPath } from "@/platform/files"
import { Navigation } from "@/platform/navigation"
import {
  findSharedFile,
  keepSharedFile,
  type SharedItem,
  writeSharePayload,
} from "@/platform/sharedFiles"
import { control, type SignedIn, signIn } from "@/testing/localService"
import { makePicture } from "@/testing/media"
import { render } from "@/testing/render"
import { renderScreen } from "@/testing/renderScreen"
import { RoomForwardMessageScreen, RoomForwardShareScreen } from "."

const api = Api.getInstance()
let ann: SignedIn
let his: Api
let from: Place
let to: Place

type Place = { roomId: string; topicId: string }

beforeAll(async () => {
  await Localization.setLocale("en")
  const [first, second] = await Promise.all([signIn("Ann"), signIn("Ben")])
  ann = first
  await api.initSession({ token: ann.token })
  his = (await openSession(second)).api
  await Promise.all([whenSynced(api), whenSynced(his)])
  const open = async (name: string): Promise<Place> => {
    const contacts = [String(second.id)]
    const { data } = await api.http.createRoom({ type: RoomType.GROUP, name, contacts })
    // Both clients need the room locally: `topicsOf` reads Ann's database in the next line, and
    // the tests read Ben's later.
    await Promise.all([api.syncRooms(), his.syncRooms()])
    return { roomId: data.id, topicId: topicsOf(data.id)[0]!.id }
  }
  from = await open("Canteen")
  to = await open("Allotment")
})

// Otherwise `openRoute` could still report the chat that the previous test opened.
beforeEach(() => Navigation.reset("General"))

const topicsOf = (roomId: string) => api.db.getCollection("Topic").filtered("roomId == $0", roomId)

/**
 * Lists texts in the order of their creation and skips those in another state than `NEW`.
 */
const textsIn = (reader: Api, { topicId }: Place) =>
  reader.db
    .getCollection("Message")
    .filtered('topicId == $0 AND type == "TEXT" AND state == "NEW" SORT(created ASC)', topicId)
    .map(({ content }) => content?.message)

/**
 * Sends the texts one after the other, so that their creation order is the given order, and
 * returns the ids in that order. The ids are found by text, so a text that was already written to
 * this topic would add an extra id.
 */
const write = async (texts: readonly string[]) => {
  for (const message of texts) {
    const written = { ...from, type: MessageType.TEXT, paymentRule: PaymentRule.FREE }
    await api.addRoomMessage({ ...written, content: { message } })
  }
  await expect.poll(() => textsIn(api, from)).toEqual(expect.arrayContaining([...texts]))
  return api.db
    .getCollection("Message")
    .filtered("topicId == $0 SORT(created ASC)", from.topicId)
    .snapshot()
    .filter(({ content }) => texts.includes(content?.message ?? ""))
    .map(({ id }) => id)
}

const screen = page.getByTestId("room_forward_message_screen")
const pressRoom = (name: string) => screen.getByText(name, { exact: true }).click()
const openRoute = async () => {
  const { routeName, params } = (await Navigation.getCurrentRoute())!
  return [routeName, params?.roomId, params?.topicId]
}

test.each(["the open connection", "single requests"])(
  "ten messages arrive in order by %s",
  async (way) => {
    // The name of the case is part of each text, so the second run doesn't find the messages of
    // the first.
    const texts = Array.from({ length: 10 }, (_, index) => `${way} ${index}`)
    const messageId = await write(texts)
    if (way === "single requests") {
      // The fault has to be in place before the connection is dropped, or the client could simply
      // reconnect. After that, only the first request is delayed by 500 ms, so messages sent side
      // by side would overtake it.
      await control("fault", ann, { frame: "CONNECT", status: 503 })
      await control("drop", ann)
      await expect.poll(() => api.socket?.connected).toBe(false)
      await control("fault", ann, { request: "POST /v1/rooms/*/messages", delay: 500, times: 1 })
    }
    // The room may already hold messages from the previous run, so only those after this count are
    // compared.
    const before = textsIn(his, to).length
    // The ids are passed in reverse, yet the messages are expected in the order in which they were
    // written.
    renderScreen(RoomForwardMessageScreen, { messageId: messageId.toReversed() })
    await expect.element(screen.getByText("Forwarding 10 messages")).toBeVisible()
    await pressRoom("Allotment")
    await screen.getByPlaceholder("Add a comment").fill(" Look ")
    await page.getByRole("button", { name: "Send" }).click()
    await expect.poll(openRoute).toEqual(["RoomChat", to.roomId, to.topicId])
    // The comment loses its outer spaces and comes before each message: ten messages become twenty
    // texts, "Look", the first text, "Look", the second, and so on.
    const expected = texts.flatMap((text) => ["Look", text])
    await expect.poll(() => textsIn(his, to).slice(before)).toEqual(expected)
    await control("clear-faults", ann)
  },
)

test("a message can be sent to several topics found by different searches", async () => {
  const [id] = await write(["Soup is ready"])
  const { data: roses } = await api.addTopic({ roomId: to.roomId, name: "roses" })
  renderScreen(RoomForwardMessageScreen, { messageId: [id!] })
  const search = page.getByTestId("search_input")
  const send = page.getByRole("button", { name: "Send" })
  // The message comes from the only topic of this room.
  expect(screen.getByText("Canteen").query()).toBeNull()
  await search.fill("zebra")
  await expect.element(send).toBeDisabled()
  await expect.element(screen.getByText("No results")).toBeVisible()
  await search.fill("rose")
  await pressRoom("Allotment")
  await search.fill("general")
  // "roses" doesn't match this search, but stays listed because it is selected.
  await expect.element(screen.getByText("#roses")).toBeVisible()
  await screen.getByTestId("open_list_topic_icon").click()
  await screen.getByRole("checkbox", { name: "General" }).click()
  await send.click()
  // The chat that opens is the topic chosen first, since `deliver` returns the first topic that
  // was reached.
  await expect.poll(openRoute).toEqual(["RoomChat", to.roomId, roses.id])
  await expect.poll(() => textsIn(his, { ...to, topicId: roses.id })).toEqual(["Soup is ready"])
  await expect.poll(() => textsIn(his, to).at(-1)).toBe("Soup is ready")
  const copy = his.db.getCollection("Message").filtered("topicId == $0", roses.id).at(-1)
  const { original } = copy!.content!
  expect(original).toMatchObject({ id, topicId: from.topicId, roomId: from.roomId })
})

test("the rooms don't change their order while the screen is open", async () => {
  const messageId = await write(["Quick"])
  renderScreen(RoomForwardMessageScreen, { messageId })
  const topOf = (name: string) =>
    screen.getByText(name, { exact: true }).element().getBoundingClientRect().top
  await expect.element(screen.getByText("Allotment")).toBeVisible()
  const before = topOf("Allotment")
  // Takes the room at the end of the list and makes it the most recently active one, which moves
  // it to the front of the data. The new name shows that the screen has rendered the change, so an
  // equal position afterwards means that the rows have kept their order.
  const [last] = api.getRooms()[0]!.snapshot().toReversed()
  api.db.save("Room", { id: last!.id, lastActivity: new Date(Date.now() + 1000), name: "Renamed" })
  await expect.poll(() => api.getRooms()[0]![0]!.id).toBe(last!.id)
  await expect.element(screen.getByText("Renamed")).toBeInTheDocument()
  expect(topOf("Allotment")).toBe(before)
})

test("messages move to a new topic, unless its name is taken", async () => {
  const messageId = await write(["Cake", "Tea"])
  await api.addTopic({ roomId: from.roomId, name: "Desserts" })
  const allowedRooms = [from.roomId]
  renderScreen(RoomForwardMessageScreen, { messageId, allowedRooms, isMoveToTopic: true })
  const move = page.getByTestId("send_moved_message_button")
  // The topic that the messages come from isn't offered, so "Desserts" is the first one and is
  // preselected.
  await expect.element(move).toHaveTextContent("Move to #Desserts")
  await screen.getByRole("checkbox", { name: "Create a new topic" }).click()
  await expect.element(move).toBeDisabled()
  // The comma, the space and the exclamation mark are removed while typing, but the underscore
  // stays, which gives "Dessert_s". Two backspaces leave "Dessert", and the last key makes it
  // "Desserts", the name that is taken.
  await userEvent.keyboard("Des, sert_s!{Backspace}{Backspace}s")
  await expect.element(move).toHaveTextContent("Move to #Desserts")
  await move.click()
  await expect.element(page.getByRole("alertdialog")).toHaveTextContent("Topic already exists")
  await page.getByRole("button", { name: "OK" }).click()
  await expect.element(page.getByRole("alertdialog")).not.toBeInTheDocument()
  // Types without clicking the field first, so this works only if the focus has stayed there
  // through the failed move and the alert. Enter submits the name.
  await userEvent.keyboard("_2{Enter}")
  await expect.poll(async () => (await openRoute())[0]).toBe("RoomChat")
  const topicId = (await openRoute())[2] as string
  expect(api.db.getById("Topic", topicId)?.name).toBe("Desserts_2")
  await expect.poll(() => textsIn(his, { ...from, topicId })).toEqual(["Cake", "Tea"])
})

test("the preview shows the name that the message will have: the sender of a copy, the author of a moved one", async () => {
  const message = { ...from, type: MessageType.TEXT, paymentRule: PaymentRule.FREE }
  await his.addRoomMessage({ ...message, content: { message: "Soup is cold" } })
  await expect.poll(() => textsIn(api, from)).toContain("Soup is cold")
  // Sorted with the newest first, so this is the message that Ben has just written.
  const [id] = api.db
    .getCollection("Message")
    .filtered("topicId == $0 SORT(created DESC)", from.topicId)
    .map((newest) => newest.id)
  const preview = screen.getByTestId("action_message_container")
  renderScreen(RoomForwardMessageScreen, { messageId: [id!] })
  // The name and the text are separate elements, so their joined content has no space between
  // them.
  await expect.element(preview).toHaveTextContent("AnnSoup is cold")
  const move = { allowedRooms: [from.roomId], isMoveToTopic: true }
  renderScreen(RoomForwardMessageScreen, { messageId: [id!], ...move })
  await expect.element(preview).toHaveTextContent("BenSoup is cold")
})

const share = (items: readonly SharedItem[]) =>
  renderScreen(RoomForwardShareScreen, { data: writeSharePayload(items) })

const keep = async (content: BlobPart, name: string): Promise<SharedItem> => ({
  type: "media",
  value: await keepSharedFile(new File([content], name), Date.now()),
})

const text = (value: string): SharedItem => ({ type: "text/plain", value })

test("shared files are sent to two topics with their text, even if the screen closes immediately", async () => {
  const picture = await keep(await makePicture(), "Käse & co.jpg")
  const list = await keep("Milk", "list.pdf")
  // Two files with the same name must both arrive. Their sizes tell them apart: "Milk" has 4 bytes
  // and "Bread" has 5.
  const sameName = await keep("Bread", "list.pdf")
  share([picture, list, sameName, text("For tonight")])
  await expect.element(screen.getByPlaceholder("Add a comment")).toHaveValue("For tonight")
  await pressRoom("Allotment")
  await pressRoom("Canteen")
  await page.getByRole("button", { name: "Send" }).click()
  // Closes the screen right after the press. Sending has to go on without it, and the files may be
  // deleted only when they are no longer needed.
  render(null)
  for (const { roomId } of [from, to]) {
    const sent = () =>
      his.db.getCollection("Message").filtered('roomId == $0 AND type == "ATTACHMENT"', roomId)[0]
    await expect.poll(() => sent()?.content?.message).toBe("For tonight")
    expect(sent()?.content?.attachments).toMatchObject([
      { name: "Käse & co.jpg", type: "MEDIA" },
      { name: "list.pdf", type: "FILES", size: 4 },
      { name: "list.pdf", type: "FILES", size: 5 },
    ])
  }
  await expect.poll(isDeleted(picture)).toBe(true)
  await expect.poll(listPicked).toEqual([])
})

/**
 * Cuts the last part off a picked path to get the folder. It is empty again once the copies made
 * for sending are gone.
 */
const listPicked = () => listFolder(makePickedPath("").replace(/\/[^/]*$/, ""))

/**
 * Returns a function, so that `expect.poll` can ask again until the file is gone.
 */
const isDeleted =
  ({ value }: SharedItem) =>
  async () =>
    (await findSharedFile(value)) === undefined

test("shared files are deleted if they aren't sent; a link can't name other files", async () => {
  // This path doesn't come from `keepSharedFile`. It is left out with an alert, while the other
  // file can still be sent.
  const foreign = { type: "media", value: "/cache/secret.jpg" }
  const list = await keep("Milk", "list.pdf")
  share([foreign, list])
  await expect.element(page.getByRole("alertdialog")).toHaveTextContent("Can't open this file")
  await expect.element(screen.getByText("1 file")).toBeVisible()
  // The file has to exist as long as the screen is open; only closing it without sending deletes
  // it.
  expect(await isDeleted(list)()).toBe(false)
  render(null)
  await expect.poll(isDeleted(list)).toBe(true)
})

test("the field contains each shared text once, and keeps it when the connection is lost", async () => {
  const link = text("https://a.example/ü")
  // Three items go in, but the second link is a duplicate, so the field joins only two texts with
  // a comma.
  share([link, text("Ähm 🥕"), link])
  const field = screen.getByPlaceholder("Add a comment")
  await expect.element(field).toHaveValue("https://a.example/ü, Ähm 🥕")
  await field.fill("Tonight")
  const changes: boolean[] = []
  // Subscribed before the connection is dropped, so that both changes are seen: first false, then
  // true after reconnecting. If the screen went back to its loader in between, the field would be
  // mounted again and lose "Tonight".
  const subscription = api.onSynced((isSynced) => changes.push(isSynced))
  await control("drop", ann)
  await expect.poll(() => changes).toEqual([false, true])
  subscription.remove()
  await expect.element(field).toHaveValue("Tonight")
})
