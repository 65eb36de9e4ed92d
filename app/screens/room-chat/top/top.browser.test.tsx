/*
 * Exercises the top bar in a browser against a local service, from topics and menus to the pinned
 * message, the list of rooms and the notices. Before each test a fresh group is created, and
 * `open` mounts the bar for it. Tests then write to `api.db` and expect the mounted bar to follow.
 * Navigation isn't carried out but ends in the `onMove` spy, whose last call is compared.
 * `control` makes the service delay, refuse or replace its answers. The helpers read `roomId` and
 * `generalId` when they are called, so they work only after `beforeEach`.
 */
import { beforeAll, beforeEach, expect, test, vi } from "vitest"
import { page, userEvent } from "vitest/browser"
import { api, signInForAll } from "@/data/hooks/testSession"
import { createGroup } from "@/data/services/testSession"
import {
  Localization,
  MessageState,
  PaymentRule,
  RoomType,
  TopicType,
  topicState,
} from "@/foundation"
import { putFinger } from "@/testing/fingers"
import { control } from "@/testing/localService"
import { render } from "@/testing/render"
import { ChatTop } from "./testTop"
import { texts } from "./texts"

const viewer = signInForAll()
// The tests look up many elements by their English labels, so the locale has to be fixed first.
beforeAll(() => Localization.setLocale("en"))

const onMove = vi.fn()
let roomId = ""
/** Id of the topic that every room starts with. */
let generalId = ""
beforeEach(async () => {
  // The spy is shared between tests. Without this, `lastCall` could still hold the navigation of
  // an earlier one.
  onMove.mockClear()
  roomId = await createGroup(api)
  generalId = api.db.getCollection("Topic").filtered("roomId == $0", roomId)[0]!.id
})

/**
 * `rest` is spread last, so a test can add props or override the ones given here.
 */
const open = (topicId = generalId, rest: object = {}) =>
  render(<ChatTop roomId={roomId} topicId={topicId} onMove={onMove} {...rest} />)

/** Stores topics on this device only. The first one has the latest activity. */
const addTopics = (...names: string[]) => {
  // Each name is one second older than the one before: for "art" and "soup", "art" gets the
  // current time and "soup" 1000 ms less.
  const now = Date.now()
  names.forEach((name, index) => {
    touch(name, now - index * 1000)
  })
}
/**
 * The id is derived from the name, so touching an existing topic updates its activity instead of
 * adding a second topic.
 */
const touch = (name: string, time = Date.now()) => {
  const date = new Date(time)
  api.db.save("Topic", {
    id: `${roomId}-${name}`,
    roomId,
    name,
    creatorId: "1",
    type: TopicType.Standard,
    state: topicState.ACTIVE,
    created: date,
    modified: date,
    lastActivity: date,
  })
}
/**
 * `values` comes last and can replace the room, the topic or the state, as the test with the draft
 * does.
 */
const write = (id: string, topic: string, message: string, values: object = {}) =>
  api.db.save("Message", {
    id,
    uuid: id,
    roomId,
    topicId: `${roomId}-${topic}`,
    creatorId: "2",
    created: new Date(),
    modified: new Date(),
    content: { message },
    ...values,
  })

const tab = (name: string) => page.getByTestId(name)
const strip = page.getByTestId("room_chat_topics")
const left = (name: string) => tab(name).element().getBoundingClientRect().left
const entry = (name: string) => page.getByTestId("menu_popup").getByRole("button", { name })
/**
 * A fixed wait, for checks that something stays as it is: there is no change to poll for.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve, 500))

test("a press shows the topic immediately, and unread messages of other topics are counted", async () => {
  addTopics("art", "soup")
  open()
  await tab("soup").click()
  await expect.element(tab("soup")).toHaveAttribute("aria-selected", "true")
  await expect.element(page.getByTestId("room_sub-title")).toHaveTextContent("#soup")

  write("1", "art", "Look")
  write("2", "art", "There")
  write("3", "soup", "Hot")
  // The tab's text is its name followed directly by the count, so two unread messages in "art"
  // read "art2". Marking one of them as read leaves "art1".
  await expect.element(tab("art")).toHaveTextContent("art2")
  await expect.element(tab("soup")).toHaveTextContent("soup")
  api.db.save("Message", { id: "1", read: true })
  await expect.element(tab("art")).toHaveTextContent("art1")
})

test("a scrolled strip keeps its position while the topics change their order", async () => {
  const names = ["one", "two", "three", "four", "five", "six", "seven", "eight", "nine"]
  addTopics(...names.map((name) => `${name} of nine`))
  open(`${roomId}-one of nine`)
  await expect.element(strip).toBeVisible()
  const list = strip.element()
  const finger = await putFinger(list)
  await finger.moveTo({ dx: -150 })
  await finger.lift()
  await settle()
  // Sets the position outright, so that the measurements below don't depend on where the drag
  // ended.
  list.scrollLeft = 300
  await settle()
  const before = left("five of nine")
  touch("eight of nine")
  // The touched topic moves to the front, which lies left of the visible part, hence the negative
  // coordinate. Waiting for this ensures that the order has changed before the position of "five"
  // is compared.
  await expect.poll(() => left("eight of nine")).toBeLessThan(0)
  expect(left("five of nine")).toBeCloseTo(before, 0)
  // The strip doesn't follow the current topic either.
  touch("one of nine")
  await settle()
  expect(left("five of nine")).toBeCloseTo(before, 0)
  await tab("five of nine").click()
  touch("five of nine")
  // Once "five" has been pressed, its move to the front takes the strip back to the start.
  await expect.poll(() => list.scrollLeft).toBe(0)
})

test("a flick beyond the start opens the list of topics; a slow pull does not", async () => {
  addTopics("art", "soup")
  open()
  await expect.element(tab("art")).toBeVisible()
  // `rest` is how long the finger stays still before it lifts. After 200 ms the pull has lost its
  // speed, while 0 lifts it right after the move.
  const pull = async (rest: number) => {
    const finger = await putFinger(tab("art").element())
    await finger.moveTo({ dx: 100 })
    await new Promise((resolve) => setTimeout(resolve, rest))
    await finger.lift()
  }
  await pull(200)
  expect(onMove).not.toHaveBeenCalled()
  // On a busy machine, the finger can be too slow for a flick.
  const flick = async () => {
    await pull(0)
    return onMove.mock.lastCall
  }
  // The poll repeats the whole gesture, not just the check, until one pull is fast enough.
  await expect.poll(flick).toEqual(["navigate", "RoomTopics", { roomId }])
})

test("the menu of a topic shows its effects and the errors of the service", async () => {
  open()
  // The delay keeps the request open for half a second, so that `data-waiting` can be seen before
  // it disappears.
  await control("fault", viewer.account!, { request: "POST */lock", delay: 500 })
  await tab("General").click()
  await entry("Pause chat").click()
  await expect.element(tab("General")).toHaveAttribute("data-waiting")
  await expect.element(tab("General").getByTestId("lock_icon")).toBeVisible()
  await expect.element(tab("General")).not.toHaveAttribute("data-waiting")
  await control("fault", viewer.account!, {
    request: "PUT /v1/notifications/preferences/*/*",
    status: 400,
    message: "Not now",
  })
  await tab("General").click()
  await entry("Mute topic").click()
  await expect.element(page.getByRole("alertdialog")).toHaveTextContent("Not now")
  await page.getByRole("alertdialog").getByRole("button").click()
  // After the refusal, the stored topic must not be left muted.
  expect(api.db.getById("Topic", generalId)?.muted).toBe(false)
  // The next request is meant to succeed, so the arranged faults are removed first.
  await control("clear-faults", viewer.account!)

  await tab("General").click()
  await entry("Unfollow topic").click()
  await expect.poll(() => api.db.getById("Topic", generalId)?.unfollowed).toBe(true)
})

test("the menus of the room and of the current topic can be opened with the keyboard", async () => {
  open()
  const more = page.getByRole("button", { name: "More actions" })
  // Each pair is a button and the key that has to open its menu, which covers both Enter and
  // Space.
  for (const [button, key] of [
    [more, "{Enter}"],
    [tab("General"), " "],
  ] as const) {
    await expect.element(button).toBeVisible()
    ;(button.element() as HTMLElement).focus()
    await userEvent.keyboard(key)
    await expect.element(page.getByTestId("menu_popup")).toBeVisible()
    await userEvent.keyboard("{Escape}")
    await expect.element(page.getByTestId("menu_popup")).not.toBeInTheDocument()
  }
})

test("a press on the pinned message shows it in the list, and only admins can unpin it", async () => {
  addTopics("art")
  write("7", "art", "Bring paper")
  api.db.save("Topic", { id: `${roomId}-art`, pinnedMessage: "7" })
  open(`${roomId}-art`)
  const pinned = page.getByTestId("pinned_message")
  await expect.element(pinned).toHaveTextContent("Bring paper")
  await pinned.click()
  // The test screen writes the `messageUuid` parameter into its test id, so this shows that the
  // press has set it.
  await expect.element(page.getByTestId("message 7")).toBeVisible()

  // Another admin pins the next message while the viewer is asked about this one.
  write("8", "art", "Bring paint")
  const unpin = vi.spyOn(api.http, "unpinMessageInTopic")
  // The order matters: the question is opened for message 7, the pin moves to 8, and only then is
  // the question confirmed. The confirmation must then send no request.
  await page.getByTestId("close_button").click()
  api.db.save("Topic", { id: `${roomId}-art`, pinnedMessage: "8" })
  await page.getByRole("button", { name: "Unpin" }).click()
  await expect.element(pinned).toHaveTextContent("Bring paint")
  expect(unpin).not.toHaveBeenCalled()
  // Takes the roles of creator and admin from the viewer while the bar stays mounted; the button
  // for unpinning has to go.
  api.db.save("Room", { id: roomId, creatorId: "1", admins: [] })
  await expect.element(page.getByTestId("close_button")).not.toBeInTheDocument()
})

test("a subscriber who wants to leave the room has to end the subscription first", async () => {
  const id = String(viewer.account!.id)
  api.db.save("Room", { id: roomId, creatorId: "1", subscribers: [id] })
  const subscription = {
    id: 1,
    roomId: Number(roomId),
    state: "ACTIVE",
    prolongationStopped: false,
  }
  // With status 200 this isn't an error but a prepared answer: the service reports one active
  // subscription to this room.
  await control("fault", viewer.account!, {
    request: "GET /v1/subscriptions/my",
    status: 200,
    body: JSON.stringify({ content: [subscription] }),
  })
  open()
  await page.getByTestId("menu_popup_button").click()
  await entry("Leave group").click()
  await expect.element(page.getByRole("alertdialog")).toHaveTextContent("active subscription")
  await page.getByRole("button", { name: "OK" }).click()
  // Confirming the alert leads to the options of the subscription instead of out of the room.
  expect(onMove.mock.lastCall).toEqual(["navigate", "SubscriptionOptions", { roomId }])
  await expect.element(page.getByRole("alertdialog")).not.toBeInTheDocument()
})

test("only members without a subscription are asked to subscribe", async () => {
  const me = String(viewer.account!.id)
  const plan = { paymentRule: PaymentRule.SUBSCRIPTION, hasActiveSubscriptionPlan: false }
  const isAsked = async (changes: object) => {
    const room = { creatorId: "1", admins: [], subscribers: [], ...changes }
    api.db.save("Room", { ...plan, ...room, id: roomId })
    // A different `key` for each case keeps React from carrying state over from the case before.
    render(<ChatTop key={JSON.stringify(changes)} roomId={roomId} topicId={generalId} />)
    // `query()` looks once and doesn't wait. Without this line, a bar that hasn't rendered yet
    // would pass for one that doesn't ask.
    await expect.element(tab("General")).toBeVisible()
    const questions = [texts.subscribeTo(), texts.subscriptionDescriptionDisabled()]
    return questions.map((text) => page.getByText(text).query() !== null)
  }
  // The two values follow the order of `questions`. Here the viewer has no role in the room; the
  // cases below make the viewer a subscriber, the creator and an admin in turn.
  expect(await isAsked({})).toEqual([true, true])
  expect(await isAsked({ subscribers: [me] })).toEqual([false, false])
  expect(await isAsked({ creatorId: me })).toEqual([false, false])
  expect(await isAsked({ admins: [me] })).toEqual([false, false])
})

test("another room opens with the topic of its draft", async () => {
  const { id } = (await api.http.createRoom({ type: RoomType.GROUP, name: "Hikers" })).data
  const { id: topicId } = (await api.http.createTopic({ roomId: id, name: "gear" })).data
  // The room and its topic were created directly at the service, so they have to be synced before
  // the list can show them.
  await api.syncRooms()
  // The topic given by name is unused here, because `values` replaces it with the id of the new
  // topic.
  write("9", "", "Let me", { roomId: id, topicId, state: MessageState.DRAFT })
  open()
  await page.getByTestId("room_avatar").click()
  await page.getByTestId("Hikers").click()
  expect(onMove.mock.lastCall).toEqual(["replace", "RoomChat", { roomId: id, topicId }])
  await expect.element(page.getByTestId("groups_list")).not.toBeInTheDocument()

  // Opens the list again after a choice has closed it, this time to close it with Escape.
  await page.getByTestId("room_avatar").click()
  await expect.element(page.getByTestId("groups_list")).toBeVisible()
  await userEvent.keyboard("{Escape}")
  await expect.element(page.getByTestId("groups_list")).not.toBeInTheDocument()
})

test("a pull at the start of the rooms opens their list, also after they were scrolled before", async () => {
  const drag = async (dx: number) => {
    await page.getByTestId("room_avatar").click()
    await expect.element(page.getByTestId("groups_list").getByRole("button").first()).toBeVisible()
    const finger = await putFinger(page.getByTestId("groups_list").element())
    await finger.moveTo({ dx })
    await finger.lift()
  }
  open()
  // This drag moves left and merely scrolls the rooms. The second one, after the list was closed
  // and opened again, pulls right beyond the start and has to navigate.
  await drag(-120)
  await userEvent.keyboard("{Escape}")
  await expect.element(page.getByTestId("groups_list")).not.toBeInTheDocument()
  await drag(120)
  await expect
    .poll(() => onMove.mock.lastCall)
    .toEqual(["navigate", "General", { routeKey: "Rooms" }])
})

test("the notice about the missing network returns after a banner", async () => {
  // The browser must report that it is offline before the bar mounts.
  vi.spyOn(navigator, "onLine", "get").mockReturnValue(false)
  const tipMessage = { message: "Copied", iconName: "copy" } as const
  open(generalId, { tipMessage })
  await expect.element(page.getByText("Copied")).toBeVisible()
  // Renders again without `tipMessage`, so the banner no longer takes the place of the notice.
  open()
  await expect.element(page.getByText("Waiting for network")).toBeVisible()
  // Gives `navigator.onLine` its real value back.
  vi.restoreAllMocks()
})
