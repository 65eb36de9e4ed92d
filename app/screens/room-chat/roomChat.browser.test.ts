/*
 * Exercises the room chat with two clients: Ann's drives the rendered app, while Ben's changes the
 * same room from another device. Before each test a new room is created and synced, so the helpers
 * can rely on `roomId` and `generalId`. `control` makes the local service fail, delay or drop
 * matching requests, until the fault is used up by `times` or ended by "clear-faults". The tests
 * then wait for what the screen shows or for what a client has stored.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { Api } from "@/data/services"
import { openSession, whenSynced } from "@/data/services/testSession"
import {
  DEFAULT_TOPIC_ID,
  generateId,
  getMessageIdFromUUID,
  InactiveTopicType,
  Localization,
  RoomType,
  SHOP_TOPIC_ID,
  sleep,
  TopicType,
} from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { renderRouter } from "@/shell/testRouter"
import { pressLong, putFinger } from "@/testing/fingers"
import { control, type SignedIn, signIn } from "@/testing/localService"

/**
 * The tests rely on the rendered screens using this shared instance, since they change and read
 * its state directly.
 */
const hers = Api.getInstance()
let ann: SignedIn
/** The session of Ben, who owns the room, on another device. */
let his: Api
let roomId = ""
let generalId = ""

beforeAll(async () => {
  await Localization.setLocale("en")
  ann = await signIn("Ann")
  await hers.initSession({ token: ann.token })
  his = (await openSession(await signIn("Ben"))).api
  await Promise.all([whenSynced(hers), whenSynced(his)])
})
// The room is created by the other client, so hers has to sync before its topics can be read.
beforeEach(async () => {
  renderRouter()
  roomId = await addRoom([String(ann.id)])
  await hers.syncRooms()
  // A new room has just one topic, so the first one is General.
  generalId = topicsOf(roomId)[0]!.id
  // Leaves the screens of the previous test.
  await Navigation.reset("General")
})

/**
 * If Ann is among the `contacts`, she has the room after a sync. With no contacts and `opened`
 * set, she can only preview it until she joins.
 */
const addRoom = async (contacts: string[], opened = false): Promise<string> => {
  const room = { type: RoomType.GROUP, name: "Weekend", contacts, opened }
  return (await his.http.createRoom(room)).data.id
}
const addTopic = async (name: string) => (await his.http.createTopic({ roomId, name })).data.id
/**
 * Sends a message by a plain request, past the composer. Ben is the author unless another client
 * is passed.
 */
const write = (topicId: string, message: string, author = his) =>
  author.http.createMessage({
    roomId,
    topicId,
    id: generateId(),
    type: "TEXT",
    content: { message },
  })
/** Sends messages while her device is offline. */
const miss = async (topicId: string, count: number) => {
  // New connections are refused before the current one is dropped, or the client could be back
  // before the messages are written.
  await control("fault", ann, { frame: "CONNECT", status: 503 })
  // Otherwise the messages would arrive by requests, while the chat is watched.
  await control("fault", ann, { request: "*", drop: true })
  await control("drop", ann)
  // Messages written before the client has noticed the loss might not count as missed.
  await vi.waitFor(() => expect(hers.synced).toBe(false))
  for (let index = 1; index <= count; index++) await write(topicId, `Line ${index}.`)
  await control("clear-faults", ann)
  // Comes after the faults are cleared, because the connection would be refused otherwise.
  hers.socket?.reconnect()
}
/**
 * Leaves her client with the room but without its messages, so that a chat has to fetch them.
 */
const forgetMessages = async () => {
  // The answer to an earlier request would store a message again.
  await hers.syncRoom({ id: roomId })
  hers.db.emptyTable("Message")
}
const topicsOf = (roomId: string) => hers.getTopicsByRoom({ roomId })[0]!
const shownTopic = async () => (await Navigation.getCurrentRoute())?.params?.topicId
/**
 * If several mounted screens have the same test id, the last match is taken as the one on top.
 */
const part = (testId: string) => page.getByTestId(testId).last()
/**
 * A locator searches anew at each use, so the tests can share this one even though the element
 * comes and goes.
 */
const composer = part("chat_message_input")

test("a room opens with a topic that can be shown", async () => {
  const oldId = await addTopic("old")
  await vi.waitFor(() => expect(topicsOf(roomId).length).toBe(2))
  await his.http.deleteTopic({ roomId, topicId: oldId })
  // Her client has to know of the deletion, or the topic would still be a valid one to open.
  await vi.waitFor(() => expect(hers.getTopic({ id: oldId })[0]?.state).toBe("DELETED"))

  // Returns the topic on which the chat has settled, which may differ from the requested one.
  const opened = async (params: object) => {
    await Navigation.navigate("RoomChat", { roomId, ...params })
    await expect.element(part("room_chat_topics")).toBeVisible()
    return shownTopic()
  }
  expect(await opened({})).toBe(generalId)
  // The deleted topic is replaced by General, while the two constant ids below are kept.
  expect(await opened({ topicId: oldId })).toBe(generalId)
  expect(await opened({ topicId: SHOP_TOPIC_ID })).toBe(SHOP_TOPIC_ID)
  // Nobody writes in the shop, so the chat has no composer there.
  await expect.element(composer).not.toBeInTheDocument()
  expect(await opened({ topicId: DEFAULT_TOPIC_ID })).toBe(DEFAULT_TOPIC_ID)

  const soupId = await addTopic("soup")
  await vi.waitFor(() => expect(hers.getTopic({ id: soupId })[0]).toBeDefined())
  // She leaves the topic herself, which is why the footer offers to follow it instead of restoring
  // it.
  await hers.unfollowTopic({ id: soupId })
  const inactiveMode = InactiveTopicType.UNFOLLOWED
  await Navigation.navigate("RoomChatInactiveTopic", { roomId, topicId: soupId, inactiveMode })
  await page.getByRole("button", { name: "Follow #SOUP" }).click()
  // Following the topic leads from the screen for inactive topics to the normal chat, which must
  // show the same topic.
  await vi.waitFor(async () =>
    expect((await Navigation.getCurrentRoute())?.routeName).toBe("RoomChat"),
  )
  expect(await shownTopic()).toBe(soupId)
  await expect.element(composer).toBeVisible()
})

test("comments can be opened by a link, and lead to the message they belong to", async () => {
  const { uuid = "" } = (await write(generalId, "What do you think?")).data
  const soupId = await addTopic("soup")
  // With the new topic in first place, the pinned message can't lead to General merely because
  // General is the first topic.
  await vi.waitFor(() => expect(topicsOf(roomId)[0]?.id).toBe(soupId))
  const thread = { roomId, name: "Comments", type: TopicType.Comment, pinnedMessage: uuid }
  // A thread is a topic of its own type, whose `pinnedMessage` names the message that is commented
  // on.
  const { data: topic } = await hers.addTopic(thread)

  await Navigation.navigate("RoomChatWithMessage", { roomId, topicId: topic.id, messageUuid: uuid })
  await expect.element(page.getByRole("heading", { name: "Leave a comment" })).toBeVisible()
  await part("pinned_message").click()
  // The subtitle shows that the chat has changed from the thread to the topic of the message.
  await expect.element(part("room_sub-title")).toHaveTextContent("#General")
  await expect.element(part("messages_list")).toHaveTextContent("What do you think?")
})

test("comments on a message that is deleted meanwhile are refused, and the text stays", async () => {
  const { uuid = "" } = (await write(generalId, "What do you think?")).data
  const thread = { roomId, name: "Comments", type: TopicType.Comment, pinnedMessage: uuid }
  const { data: topic } = await hers.addTopic(thread)
  await Navigation.navigate("RoomChatWithMessage", { roomId, topicId: topic.id, messageUuid: uuid })
  await composer.fill("Good")
  // The message is deleted from General, where it was written, and not from the thread.
  await his.http.deleteMessages({ roomId, topicId: generalId, messageUuids: [uuid] })
  await expect.element(part("pinned_message")).toHaveTextContent("This message has been deleted")
  // Sending is tried once the deletion is visible, so her client already knows that the message is
  // gone.
  await part("send_button").click()
  const alert = page.getByRole("alertdialog")
  await expect.element(alert).toHaveTextContent("This message has been deleted")
  await alert.getByRole("button").click()
  await expect.element(composer).toHaveValue("Good")
})

test("a history that couldn't be fetched is fetched again by a button, or when the network is back", async () => {
  await write(generalId, "First")
  await write(generalId, "Last")
  // Both messages have to arrive before the store is emptied, because a late one would be stored
  // again.
  await vi.waitFor(() => expect(hers.getUnreadMessagesV2({ roomId })).toBe(2))
  await forgetMessages()
  // Without `times` the fault also hits the request made by the button, so the button must appear
  // a second time.
  await control("fault", ann, { request: "GET /v2/rooms/*/messages/history", drop: true })
  await Navigation.navigate("RoomChat", { roomId })
  await expect.element(composer).toBeVisible()
  const reload = page.getByRole("button", { name: "Load again" })
  await reload.click()
  await expect.element(reload).toBeVisible()
  await expect.element(page.getByText("First")).not.toBeInTheDocument()
  await control("clear-faults", ann)
  // Stands for the return of the network. This time nobody presses the button.
  window.dispatchEvent(new Event("online"))
  await expect.element(page.getByText("First").last()).toBeVisible()
  await expect.element(reload).not.toBeInTheDocument()
})

test.each([
  ["there is no network", { drop: true }],
  ["the service fails", { status: 500 }],
  ["the service is too busy", { status: 429 }],
])("a room that isn't stored opens later if %s", async (_, fault) => {
  // She isn't among the contacts of this room, so her client has to fetch it when the chat opens.
  const openRoomId = await addRoom([], true)
  await control("fault", ann, { request: "GET /v1/rooms/*", ...fault })
  await Navigation.navigate("RoomChatWithoutTopic", { roomId: openRoomId })
  // Each of the three failures must look like a delay and not like a room that doesn't exist.
  await expect.element(page.getByText("Waiting for network")).toBeVisible()
  await control("clear-faults", ann)
  window.dispatchEvent(new Event("online"))
  await expect.element(part("room_chat_topics")).toBeVisible()
})

test("the first unread message is marked, even if it arrives after the newest one", async () => {
  for (let index = 1; index <= 9; index++) await write(generalId, `Line ${index}.`)
  await vi.waitFor(() => expect(hers.getUnreadMessagesV2({ roomId })).toBe(9))
  await forgetMessages()
  await control("fault", ann, { request: "GET /v2/rooms/*/messages/history", delay: 1000 })
  await Navigation.navigate("RoomChat", { roomId })
  await expect.element(composer).toBeVisible()
  await write(generalId, "Line 10.")
  await expect.element(page.getByText("Line 10.").last()).toBeVisible()
  // The newest message must not look like the only one.
  await expect.element(page.getByRole("progressbar", { name: "Loading" })).toBeVisible()
  await expect.element(page.getByText("10 unread messages")).toBeInViewport()
  await expect.element(page.getByText("Line 1.")).toBeInViewport()
  await expect.element(part("scroll_to_newest")).toHaveTextContent("10")
  // The messages count as read only now that the whole history is there.
  await vi.waitFor(() => expect(hers.getUnreadMessagesV2({ roomId })).toBe(0))
  await control("clear-faults", ann)
})

test.each([
  ["a topic", TopicType.Standard, "Weekend"],
  ["a thread of comments", TopicType.Comment, "Comments (10)"],
])("messages that arrived during a lost connection are marked in %s", async (_, type, title) => {
  const { uuid = "" } = (await write(generalId, "Hello")).data
  // For a standard topic the pinned message makes no difference to what the test expects.
  const { data: topic } = await hers.addTopic({ roomId, name: "soup", type, pinnedMessage: uuid })
  await write(topic.id, "Seen.")
  await Navigation.navigate("RoomChatWithMessage", { roomId, topicId: topic.id, messageUuid: uuid })
  await expect.element(page.getByText("Seen.").last()).toBeVisible()

  // The chat marks it as read once its history has arrived.
  await vi.waitFor(() => expect(hers.getUnreadMessagesV2({ roomId, topicId: topic.id })).toBe(0))
  await miss(topic.id, 9)
  // "Seen." was read before the connection was lost, so only the 9 missed lines are counted.
  await expect.element(page.getByText("9 unread messages")).toBeInViewport()
  await expect.element(page.getByText("Line 1.")).toBeInViewport()
  // In the thread, "Seen." and the 9 missed lines make the 10 comments in the title.
  await expect.element(page.getByRole("heading", { name: title })).toBeVisible()

  // A list that isn't at its end stays there, and the button shows the number of new messages.
  await part("scroll_to_newest").click()
  await expect.element(page.getByText("9 unread messages")).not.toBeInTheDocument()
  const list = part("messages_list")
  // Otherwise the list could still follow its end, which moves when the mark disappears.
  const finger = await putFinger(list.element())
  // Moves the list away from its end while the finger still holds it.
  list.element().scrollTop = 0
  await finger.lift()
  await expect.element(part("scroll_to_newest")).toBeVisible()
  await miss(topic.id, 3)
  await expect.element(part("scroll_to_newest")).toHaveTextContent("3")
  // "Seen." is above the missed lines, so it would be out of view if the list had jumped to the
  // newest ones.
  await expect.element(list.getByText("Seen.")).toBeInViewport()
})

test("leaving a topic marks its messages as read, but not those of other topics", async () => {
  const soupId = await addTopic("soup")
  const write = (topicId: string, message: string) =>
    his.http.createMessage({
      roomId,
      topicId,
      id: generateId(),
      type: "TEXT",
      content: { message },
    })
  await Promise.all([write(generalId, "Hello"), write(soupId, "Hot")])
  const unread = (topicId: string) => hers.getUnreadMessagesV2({ roomId, topicId })
  // The pairs stand for General and soup in this order, so both topics start with one unread
  // message.
  await vi.waitFor(() => expect([generalId, soupId].map(unread)).toEqual([1, 1]))

  await Navigation.navigate("RoomChat", { roomId, topicId: generalId })
  await expect.element(page.getByText("Hello").last()).toBeVisible()
  await vi.waitFor(() => expect([generalId, soupId].map(unread)).toEqual([0, 1]))
  // The search also shows messages of other topics. "Hot" becomes visible by this, but soup must
  // not count as read.
  await Navigation.setParams({ isSearching: true })
  await expect.element(page.getByText("Hot").last()).toBeVisible()
  // Gives a wrong marking time to happen, because the check below doesn't wait.
  await sleep(300)
  await Navigation.setParams({ isSearching: false })
  expect([generalId, soupId].map(unread)).toEqual([0, 1])
  await write(generalId, "And you?")
  await expect.element(page.getByText("And you?").last()).toBeVisible()
  // The screen stays and only its topic changes, which must mark the last message of General as
  // read before soup is shown.
  await Navigation.setParams({ topicId: soupId })
  await expect.element(page.getByText("Hot").last()).toBeVisible()
  await vi.waitFor(() => expect([generalId, soupId].map(unread)).toEqual([0, 0]))
})

test.each(["covered by another screen", "in the background"])(
  "messages that arrive while the chat is %s stay unread until the viewer stays there again",
  async (place) => {
    const soupId = await addTopic("soup")
    await Promise.all([write(generalId, "Hello"), write(soupId, "Hot")])
    const unread = () =>
      [generalId, soupId].map((topicId) => hers.getUnreadMessagesV2({ roomId, topicId }))
    const open = () => Navigation.navigate("RoomChat", { roomId, topicId: generalId })
    await open()
    await vi.waitFor(() => expect(unread()).toEqual([0, 1]))
    const show = (visibility: DocumentVisibilityState) => {
      // The page isn't really hidden, so the property is replaced and the event is sent by hand.
      vi.spyOn(document, "visibilityState", "get").mockReturnValue(visibility)
      document.dispatchEvent(new Event("visibilitychange"))
    }
    if (place === "in the background") show("hidden")
    else await Navigation.navigate("RoomInfo", { roomId })
    await write(generalId, "Are you there?")
    // One message is unread in each topic: the new one in General, which nobody sees, and "Hot" in
    // soup.
    await vi.waitFor(() => expect(unread()).toEqual([1, 1]))

    // She taps the notification of another topic.
    show("visible")
    // After the background, General is in view again for these 100 ms, which must not be enough to
    // read it.
    await sleep(100)
    await Navigation.navigate("RoomChat", { roomId, topicId: soupId })
    await vi.waitFor(() => expect(unread()).toEqual([1, 0]))
    // Waits for a marking that the short look at General could have started, and then checks that
    // none has happened.
    await sleep(800)
    expect(unread()).toEqual([1, 0])
    await open()
    await vi.waitFor(() => expect(unread()).toEqual([0, 0]))
    // Without this, the replaced `visibilityState` would stay in place for the tests that follow.
    vi.restoreAllMocks()
  },
)

test.each([
  ["leaves before the others arrive", 9, { delay: 4000 }],
  ["leaves before the answer arrives", 1, { delay: 4000 }],
  ["leaves because the others can't be fetched", 9, { status: 503 }],
  ["stays until the others can be fetched", 9, { status: 503 }],
])(
  "if the viewer %s, only the shown ones of %i missed messages are read",
  async (user, count, fault) => {
    const open = () => Navigation.navigate("RoomChat", { roomId, topicId: generalId })
    const unread = () => hers.getUnreadMessagesV2({ roomId })
    await write(generalId, "Seen.")
    await open()
    await expect.element(page.getByText("Seen.").last()).toBeVisible()
    // Her client must have all messages before it goes offline, so that only those written by
    // `miss` are lacking.
    await vi.waitFor(() => expect([unread(), hers.messagesSynced]).toEqual([0, true]))
    await Navigation.reset("General")
    await miss(generalId, count)
    // Even after 9 missed lines the count is 1, because her client has only the last of them so
    // far. The others come with the history, which is held up below.
    await vi.waitFor(() => expect([unread(), hers.synced]).toEqual([1, true]))

    const request = "GET /v2/rooms/*/messages/history"
    await control("fault", ann, { request, ...fault })
    await open()
    await expect.element(page.getByText(`Line ${count}.`).last()).toBeVisible()
    // The shown line must not be marked too early, so the chat stays open long enough for that to
    // happen.
    await sleep(500)
    // The title of the row decides what the user does: only the last row stays in the chat.
    const isStaying = user.startsWith("stays")
    if (!isStaying) await Navigation.reset("General")
    // The service works, so the room must not look read while it lacks messages.
    if ("status" in fault) expect(unread()).toBe(1)
    await control("clear-faults", ann)
    // Replaces the fault by a short delay, so the lacking lines arrive after the chat is already
    // shown.
    await control("fault", ann, { request, delay: 100, times: 1 })
    // With a count of 1, the line she has seen is the only missed one. It must become read without
    // another visit.
    if (!isStaying && count > 1) await open()
    // All 9 lines must still be marked as unread, including the one that was shown during the
    // first visit.
    if (count > 1) await expect.element(page.getByText("9 unread messages")).toBeInViewport()
    await vi.waitFor(() => expect(unread()).toBe(0))
  },
)

test("comments stay unread if the viewer leaves before all of them are there", async () => {
  const { uuid = "" } = (await write(generalId, "Hello")).data
  const thread = { roomId, name: "Comments", type: TopicType.Comment, pinnedMessage: uuid }
  const { data: topic } = await hers.addTopic(thread)
  await write(topic.id, "Good")
  const unread = () => hers.getUnreadMessagesV2({ roomId, topicId: topic.id })
  await vi.waitFor(() => expect(unread()).toBe(1))
  // The comment is already stored and appears at once, while the history that would show whether
  // others are lacking takes a second.
  await control("fault", ann, { request: "GET /v2/rooms/*/messages/history", delay: 1000 })
  await Navigation.navigate("RoomChatWithMessage", { roomId, topicId: topic.id, messageUuid: uuid })
  await expect.element(part("messages_list").getByText("Good")).toBeVisible()
  await Navigation.reset("General")
  // She has left before the history arrived. The pause gives a wrong marking time to happen before
  // the count is checked.
  await sleep(300)
  await control("clear-faults", ann)
  expect(unread()).toBe(1)
})

test("only messages that the chat doesn't show cause a notification", async () => {
  const { uuid = "" } = (await write(generalId, "Hello")).data
  const soupId = await addTopic("soup")
  const { data: thread } = await hers.addTopic({
    roomId,
    name: "Comments",
    type: TopicType.Comment,
    pinnedMessage: uuid,
  })
  // "Hello" has to arrive before the spy is set up, or its notification could be recorded as well.
  await vi.waitFor(() => expect(hers.getUnreadMessagesV2({ roomId })).toBe(1))
  // The spy still calls the real method and records its arguments, from which `notified` takes the
  // texts in order.
  const notify = vi.spyOn(hers, "showMessageNotification")
  const notified = () => notify.mock.calls.map(([{ payload }]) => payload.data.content?.message)

  await Navigation.navigate("RoomChatWithMessage", {
    roomId,
    topicId: generalId,
    messageUuid: uuid,
  })
  await expect.element(page.getByText("Hello").last()).toBeVisible()
  await write(generalId, "Seen")
  // Written after "Seen", so a notification for "Seen" would be expected in the list before this
  // one.
  await write(soupId, "Soup")
  await vi.waitFor(() => expect(notified()).toEqual(["Soup"]))

  const commentId = getMessageIdFromUUID(uuid)
  const comments = { roomId, topicId: thread.id, commentId, disableBackToRooms: true }
  // Opens the thread above the chat of General. From here on General is covered, and its messages
  // cause notifications.
  await Navigation.navigate("RoomChatWithMessage", comments, "Comments")
  await expect.element(part("messages_list")).toBeVisible()
  await write(thread.id, "Seen, too")
  await write(generalId, "Covered")
  await vi.waitFor(() => expect(notified()).toEqual(["Soup", "Covered"]))
  await Navigation.back()
  // After going back, the roles are swapped: the thread is closed and causes a notification, while
  // General is shown and causes none.
  await write(thread.id, "Comment")
  await write(generalId, "Seen again")
  await write(soupId, "More soup")
  await vi.waitFor(() => expect(notified()).toEqual(["Soup", "Covered", "Comment", "More soup"]))
  notify.mockRestore()
})

test("the composer disappears when the topic is locked or deleted", async () => {
  const soupId = await addTopic("soup")
  // The topic was created by the other client, so hers has to receive it before it can be opened.
  await vi.waitFor(() => expect(hers.getTopic({ id: soupId })[0]).toBeDefined())
  await Navigation.navigate("RoomChat", { roomId, topicId: soupId })
  await composer.fill("Half a thought")
  await his.lockTopic({ roomId, topicId: soupId, isLock: true })
  await expect.element(page.getByText("Admins temporarily disabled discussion")).toBeVisible()
  await expect.element(composer).not.toBeInTheDocument()
  await his.lockTopic({ roomId, topicId: soupId, isLock: false })
  await expect.element(page.getByText("Admins resumed discussion")).toBeVisible()
  // The composer was removed in between, so the text must have been kept outside of it.
  await expect.element(composer).toHaveValue("Half a thought")

  await his.http.deleteTopic({ roomId, topicId: soupId })
  // A deleted topic can't stay open, so the chat changes to General in the same room.
  await vi.waitFor(async () => expect(await shownTopic()).toBe(generalId))
})

test.each(["Photo or Video", "Files"])(
  "%s: what is chosen after another chat has opened isn't added to the first one",
  async (kind) => {
    const otherId = await addRoom([String(ann.id)])
    await hers.syncRooms()
    await Navigation.navigate("RoomChat", { roomId })
    const click = vi.spyOn(HTMLInputElement.prototype, "click")
    // Plays the part of the file dialog: another chat opens while it is up, and only then does the
    // input report a file. `files` can't simply be assigned a plain array, so the property is
    // defined on the element itself.
    click.mockImplementationOnce(async function (this: HTMLInputElement) {
      await Navigation.navigate("RoomChat", { roomId: otherId })
      Object.defineProperty(this, "files", { value: [new File(["a"], "a.jpg")] })
      this.dispatchEvent(new Event("change"))
    })
    await page.getByRole("button", { name: "Attach" }).click()
    await page.getByRole("button", { name: kind }).click()
    await vi.waitFor(() => expect(click).toHaveBeenCalled())
    // Nothing signals that a file was not added, so the test waits before it looks at the drafts
    // of the first room.
    await sleep(700)
    expect((await Navigation.getCurrentRoute())?.params?.roomId).toBe(otherId)
    expect(hers.getDraftMessages({ roomId })[0]).toHaveLength(0)
  },
)

test("a reply ends when its message is deleted, but the written text stays", async () => {
  const { uuid = "" } = (await write(generalId, "Soup?")).data
  await Navigation.navigate("RoomChat", { roomId, topicId: generalId })
  await pressLong(part("messages_list").getByText("Soup?"))
  await part("menu_popup").getByRole("button", { name: "Reply" }).click()
  await expect.element(part("action_message_container")).toHaveTextContent("Soup?")
  await composer.fill("Yes")
  // Ben deletes the message while her reply is still unsent. The quoted message must go, but not
  // the text.
  await his.http.deleteMessages({ roomId, topicId: generalId, messageUuids: [uuid] })
  await expect.element(part("action_message_container")).not.toBeInTheDocument()
  await expect.element(composer).toHaveValue("Yes")
})

test("an edit goes on if somebody moves the message meanwhile", async () => {
  const soupId = await addTopic("soup")
  // Ann writes this message herself, so that the menu lets her edit it.
  const { uuid = "" } = (await write(generalId, "Helo", hers)).data
  await Navigation.navigate("RoomChat", { roomId, topicId: generalId })
  await pressLong(part("messages_list").getByText("Helo"))
  await part("menu_popup").getByRole("button", { name: "Edit" }).click()
  await expect.element(composer).toHaveValue("Helo")
  await composer.fill("Hello")
  // Only the topic changes, and the message keeps its uuid, by which the edit can still find it.
  const move = { newRoomId: roomId, oldTopicId: generalId, newTopicId: soupId }
  await his.http.moveMessages({ ...move, messageUuids: [uuid] })
  // The message has left the shown topic before the edit is sent, which is the case that matters
  // here.
  await expect.element(part("messages_list").getByText("Helo")).not.toBeInTheDocument()
  await expect.element(composer).toHaveValue("Hello")
  await part("send_button").click()
  const textsIn = (topicId: string) =>
    his.getMessages({ roomId, topicId })[0]!.map(({ content }) => content?.message)
  // Read from Ben's client, which shows that the edit has reached the service and followed the
  // message to soup.
  await vi.waitFor(() => expect(textsIn(soupId)).toContain("Hello"))
  expect(textsIn(generalId)).not.toContain("Hello")
  await expect.element(composer).toHaveValue("")
})

test("Escape cancels an edit, but not while a search or a selection hides it", async () => {
  await write(generalId, "Helo", hers)
  await Navigation.navigate("RoomChat", { roomId, topicId: generalId })
  const chooseAction = async (name: string) => {
    await pressLong(part("messages_list").getByText("Helo"))
    await part("menu_popup").getByRole("button", { name }).click()
  }
  await chooseAction("Edit")
  await expect.element(composer).toHaveValue("Helo")
  await composer.fill("Hello")
  await Navigation.setParams({ isSearching: true })
  await expect.element(composer).not.toBeInTheDocument()
  // Three presses end three things in turn: this one the search, the next one the selection, and
  // the last one the edit.
  await userEvent.keyboard("{Escape}")
  await expect.element(composer).toHaveValue("Hello")
  await chooseAction("Select")
  const selected = part("multi_select_counter")
  await expect.element(selected).toBeVisible()
  await userEvent.keyboard("{Escape}")
  await expect.element(selected).not.toBeInTheDocument()
  await expect.element(composer).toHaveValue("Hello")
  await userEvent.keyboard("{Escape}")
  await expect.element(composer).toHaveValue("")
})

test("what needs the service's confirmation of a message fails with a notice before it", async () => {
  // Replaces one call by nothing, so the message appears in her list but the service never gets to
  // confirm it.
  vi.spyOn(hers.socket!, "addMessage").mockReturnValueOnce()
  await Navigation.navigate("RoomChat", { roomId, topicId: generalId })
  await composer.fill("Soup?")
  await part("send_button").click()
  const message = part("messages_list").getByText("Soup?")
  for (const action of ["React", "Turn off commenting"]) {
    await pressLong(message)
    await part("menu_popup").getByRole("button", { name: action }).click()
    // A reaction is only requested once an emoji is chosen, while the other action starts from the
    // menu.
    if (action === "React") await page.getByText("😀").click()
    const alert = page.getByRole("alertdialog")
    await expect.element(alert).toHaveTextContent("Something went wrong")
    await alert.getByRole("button").click()
    // The notice has to be gone before the next action, or it could be taken for the notice of
    // that one.
    await expect.element(alert).not.toBeInTheDocument()
  }
})

test("a room can be previewed, joined and declined", async () => {
  const opened = await addRoom([], true)
  // Keeps the preview without its messages for a moment, to see what it claims meanwhile.
  await control("fault", ann, { request: "GET /v2/rooms/*/messages/history", delay: 400 })
  await Navigation.navigate("RoomChatWithoutTopic", { roomId: opened })
  await expect.element(page.getByRole("button", { name: "Decline" })).toBeVisible()
  // `query` looks just once and doesn't wait. While the history is on its way, the chat must not
  // say that there are no messages.
  expect(part("room_chat_screen").getByText("No messages yet").query()).toBeNull()
  await control("clear-faults", ann)
  await expect.element(composer).not.toBeInTheDocument()
  const join = page.getByRole("button", { name: "Join" })
  // The first attempt fails without an answer. Once its notice is closed, the same button must
  // work again.
  await control("fault", ann, { request: "POST /v1/rooms/*/join", drop: true })
  await join.click()
  await page.getByRole("alertdialog").getByRole("button").click()
  await control("clear-faults", ann)
  await join.click()
  await expect.element(composer).toBeVisible()
  // Joining turns the stored preview into a normal room, which is what brings the composer.
  expect(hers.db.getById("Room", opened)?.isPeeked).toBe(false)

  const other = await addRoom([], true)
  await Navigation.navigate("RoomChatWithoutTopic", { roomId: other })
  await page.getByRole("button", { name: "Decline" }).click()
  await expect.element(part("home_screen")).toBeVisible()
  // Declining also removes the room from her store, so that no preview stays behind.
  await vi.waitFor(() => expect(hers.db.getById("Room", other)).toBeUndefined())
})

test("a failed attempt to join is reported even if the user has left the preview", async () => {
  await Navigation.navigate("RoomChatWithoutTopic", { roomId: await addRoom([], true) })
  // The answer takes half a second, so the failure arrives when the preview has been left.
  await control("fault", ann, { request: "POST /v1/rooms/*/join", status: 500, delay: 500 })
  await page.getByRole("button", { name: "Join" }).click()
  await Navigation.back()
  // The click waits for the notice and fails the test if none appears.
  await page.getByRole("alertdialog").getByRole("button").click()
  await control("clear-faults", ann)
})

test.each([
  ["closed", (id: string) => his.http.closeRoom(id)],
  ["made private", (id: string) => his.http.updateRoom(id, { opened: false })],
])("a preview closes with the reason if the room was %s", async (_, end) => {
  const previewed = await addRoom([], true)
  const alert = page.getByRole("alertdialog")
  const fetchRoom = vi.spyOn(hers.http, "getRoomById")
  await Navigation.navigate("RoomChatWithoutTopic", { roomId: previewed })
  const join = page.getByRole("button", { name: "Join" })
  // The chat fetches the room again when it is shown.
  await vi.waitFor(() => {
    // Calls and results are matched by their position, and only answered requests for this room
    // are counted.
    const { calls, settledResults } = fetchRoom.mock
    const isAnswered = ([id]: string[], at: number) =>
      id === previewed && settledResults[at]?.type === "fulfilled"
    expect(calls.filter(isAnswered)).toHaveLength(2)
  })
  fetchRoom.mockRestore()
  // Runs after both requests are answered, so neither of them can reveal the end of the room.
  // Pressing "Join" does.
  await end(previewed)
  // The preview closes by itself if the client happens to fetch the room again.
  ;(join.query() as HTMLElement | null)?.click()
  // Both rows expect the same reason, even for a room that was only made private.
  await expect.element(alert).toHaveTextContent("closed by the creator")
  await alert.getByRole("button").click()
  await expect.element(part("home_screen")).toBeVisible()
  await vi.waitFor(() => expect(hers.db.getById("Room", previewed)).toBeUndefined())
})

test("a closed room leads back to the list of rooms, with the reason", async () => {
  await Navigation.navigate("RoomChat", { roomId })
  await expect.element(composer).toBeVisible()
  await his.http.closeRoom(roomId)
  await expect.element(composer).not.toBeInTheDocument()
  // Her client must have dropped the room before it is opened again, so that the chat can't use a
  // stored copy.
  await vi.waitFor(() => expect(hers.db.getById("Room", roomId)).toBeUndefined())

  // Opens the room once more, as an old link might. The reason must be shown although nothing
  // about the room is stored.
  await Navigation.navigate("RoomChatWithoutTopic", { roomId })
  const alert = page.getByRole("alertdialog")
  await expect.element(alert).toHaveTextContent("closed by the creator")
  await expect.element(part("home_screen")).toBeVisible()
  await alert.getByRole("button").click()
})

test("chosen people are invited once", async () => {
  const cleo = await signIn("Cleo")
  const inviteUsers = vi.spyOn(hers, "inviteUsers")
  // This room is open and takes the place of the one made before the test.
  roomId = await addRoom([String(ann.id)], true)
  await Navigation.navigate("RoomChat", { roomId, users: [String(cleo.id)] })
  // The chat removes the parameter after using it. If it stayed, showing the chat again could
  // invite the same people twice.
  await vi.waitFor(async () =>
    expect((await Navigation.getCurrentRoute())?.params?.users).toBeUndefined(),
  )
  expect(inviteUsers).toHaveBeenCalledTimes(1)
  // Cleo's session is opened after the invitation, which must reach her with the sync.
  const { api } = await openSession(cleo)
  await vi.waitFor(() => expect(api.db.getCollection("Invitation").length).toBeGreaterThan(1))
  // Ends the additional session, which no other test uses.
  await api.destroySession(false)
  await control("reset", cleo)
})
