/*
 * Checks that a device catches up with what happened while it was away. In both tests Ann is
 * signed in on three devices: one goes offline, one leaves the page, and one never keeps a
 * websocket. Meanwhile, requests sent directly to the service change her data. A newly signed-in
 * device, which can't hold anything outdated, then sets the standard, and the texts on the other
 * screens must become equal to its own. `readScreens` and `readChat` turn screens into comparable
 * values.
 */
import type { Page } from "playwright-core"
import { expect, test } from "vitest"
import { openRoom, rowsOf } from "./chat.ts"
import {
  control,
  createCard,
  createPerson,
  createRoom,
  openAs,
  pay,
  type Room,
  request,
  say,
  sendMessage,
  signIn,
} from "./people.ts"
import { takePhone } from "./phone.ts"

/** High enough for the whole list of rooms. */
const TABLET = { viewport: { width: 390, height: 1600 } }

test("devices that were away show the same as a new one", async () => {
  const [ann, ben, carl, dora] = await Promise.all([
    createPerson("Ann"),
    createPerson("Ben"),
    createPerson("Carl"),
    createPerson("Dora"),
  ])
  const asAnn = <Answer = { id: number }>(path: string, body: object = {}, method = "POST") =>
    request<Answer>(ann, path, body, method)
  const createGroup = (name: string) => createRoom(ann, name, [ben, carl])
  const talkTo = ({ id }: { id: number }) => asAnn("/rooms/direct", { contacts: [id] })
  const setMuted = (isMuted: boolean, kind: string, { id }: { id: number }) =>
    asAnn(`/notifications/preferences/${isMuted ? "mute" : "unmute"}/${kind}/${id}`, {}, "PUT")

  const [weekend, left, closed, silent] = [
    await createGroup("Weekend"),
    await createGroup("Chess club"),
    await createGroup("Old plans"),
    await createGroup("News"),
  ]
  const cakes = await asAnn(`/rooms/${weekend.id}/topics`, { name: "Cakes" })
  const chat = await talkTo(carl)
  await say(ben, weekend, "Who brings the tent?")
  await setMuted(true, "rooms", silent)
  // The number is made available first, so that hiding it later is a change that the devices can
  // miss.
  await asAnn("/accounts/profile", { numberAvailability: true }, "PUT")

  const devices = await Promise.all([0, 1, 2].map(() => takePhone(TABLET)))
  const [offline, sleeping, withoutSocket] = devices.map(({ page }) => page)
  // Only sockets opened after this call are routed, so it has to come before the page is loaded.
  // Each matching socket is closed at once, which leaves this device with plain requests.
  await withoutSocket!.routeWebSocket(/\/ws\?/, (socket) => socket.close())
  for (const { page } of devices) {
    await page.goto("/")
    await signIn(page, ann)
    await page.getByText("Who brings the tent?").waitFor()
  }
  // The room that the user leaves on another device is open.
  await openRoom(offline!, "Chess club")
  await offline!.getByTestId("room_title").getByText("Chess club").waitFor()
  await offline!.context().setOffline(true)
  await control("drop", ann)
  // Leaving the page ends the running client but keeps the storage of the browser. The later visit
  // to "/" therefore starts signed in, with the old data.
  await sleeping!.goto("about:blank")

  await asAnn(`/rooms/${weekend.id}`, { name: "Holidays" }, "PATCH")
  await asAnn(`/rooms/${weekend.id}/topics/${cakes.id}`, {}, "DELETE")
  // Together with the next line, this covers both directions: a muted room becomes loud and a loud
  // one muted.
  await setMuted(false, "rooms", silent)
  await setMuted(true, "rooms", weekend)
  await asAnn(`/rooms/${left.id}/leave`)
  await asAnn(`/rooms/${closed.id}/close`)
  // Leaving a direct chat blocks the other person. The devices have never heard of Dora.
  for (const { id } of [chat, await talkTo(dora)]) await asAnn(`/rooms/${id}/leave`)
  await createGroup("Party")
  await asAnn("/accounts/name-alias", { alias: "Uncle", aliasFor: String(ben.id) }, "PUT")
  await asAnn("/accounts/profile", { name: "Anna", numberAvailability: false }, "PUT")

  await offline!.context().setOffline(false)
  await sleeping!.goto("/")
  const fresh = await openAs(ann, TABLET)
  // The alias in front of the message shows that names have arrived as well as rooms. Read
  // earlier, the standard itself could be incomplete.
  await fresh.page.getByText("Uncle: Who brings the tent?").waitFor()
  const expected = await readScreens(fresh.page)
  // Equal screens could also be equally wrong, so the standard is checked against known values
  // first.
  expect(expected).toMatchObject({ blocked: ["Carl", "Dora"], switches: [true, false] })
  for (const page of [offline!, sleeping!, withoutSocket!]) {
    // Only the rooms are polled, because reading them leaves the page where it is. `readScreens`
    // moves on to the settings, so it runs once, when the rooms agree.
    await expect.poll(() => readRooms(page), { timeout: 60_000 }).toEqual(expected.rooms)
    expect(await readScreens(page)).toEqual(expected)
  }

  // One tap on another switch doesn't make the hidden phone number public again.
  await offline!.getByRole("switch").first().tap()
  // The empty update changes nothing and serves to read the profile. The tapped switch was on, so
  // `oneOnOneAvailability` is now false, while the name and the hidden number must be those set by
  // the requests.
  await expect
    .poll(() => asAnn<object>("/accounts/profile", {}, "PUT"))
    .toMatchObject({ name: "Anna", numberAvailability: false, oneOnOneAvailability: false })
})

test("chats on devices that were away show the same as on a new one", async () => {
  const [ann, ben] = await Promise.all([createPerson("Ann"), createPerson("Ben")])
  const group = await createRoom(ann, "Weekend", [ben])
  const club = await createRoom(ben, "Club", [ann], "channel")
  // The awaits in the array run one after the other, unlike with `Promise.all`, so the messages
  // have a fixed order in the chat.
  const [edited, deleted, moved, liked] = [
    await say(ann, group, "Soup at six"),
    await say(ben, group, "I can't come"),
    await say(ben, group, "Who brings cakes?"),
    await say(ben, group, "The tent is dry"),
  ]
  await request(ben, `/rooms/${club.id}`, { paymentRule: "SUBSCRIPTION" }, "PATCH")
  const plan = await request<Room>(ben, "/subscriptions/stripe/products-prices", {
    product: { roomId: club.id, name: "Monthly", description: "All posts" },
    price: { price: 4, interval: "MONTH", intervalCount: 1 },
  })
  const bought = await say(ben, club, "The secret bay is behind the old mill", {
    paymentRule: "PAID",
    viewCost: 3,
  })
  const forSubscribers = { paymentRule: "SUBSCRIPTION" }
  await say(ben, club, "Only subscribers know about the waterfall there", forSubscribers)

  const devices = await Promise.all([0, 1, 2].map(() => takePhone(TABLET)))
  const [offline, sleeping, withoutSocket] = devices.map(({ page }) => page)
  await withoutSocket!.routeWebSocket(/\/ws\?/, (socket) => socket.close())
  for (const { page } of devices) {
    await page.goto("/")
    await signIn(page, ann)
    // Opening both chats gives each device an old state of them. Without it, the devices would
    // later load the chats for the first time, and there would be nothing to catch up with.
    for (const name of ["Club", "Weekend"]) expect(await readChat(page, name)).not.toBe("")
  }
  await offline!.context().setOffline(true)
  await control("drop", ann)
  await sleeping!.goto("about:blank")

  const messages = `/rooms/${group.id}/messages`
  await request(ann, `${messages}/${edited!.uuid}`, { content: { message: "At seven" } }, "PUT")
  await request(ben, messages, { messageUuids: [deleted!.uuid] }, "DELETE")
  const cakes = await request<{ id: number }>(ann, `/rooms/${group.id}/topics`, { name: "Cakes" })
  const move = { newTopicId: cakes.id, messageUuids: [moved!.uuid] }
  await request(ann, `${messages}/move`, move)
  await request(ben, `${messages}/${liked!.uuid}/reactions`, { content: "👍" })
  // A thread of comments is a topic of its own, tied to its message by `pinnedMessage`. The reply
  // below goes into it by `topicId`.
  const thread = { name: "Comments", type: "COMMENT", pinnedMessage: edited!.uuid }
  const { id } = await request<{ id: number }>(ben, `/rooms/${group.id}/topics`, thread)
  await say(ben, group, "Fine", { topicId: id })
  const vase = { roomId: group.id, name: "Vase", description: "Blue", price: 20 }
  const product = await request<{ id: number }>(ann, "/shop-products", vase)
  const offer = { type: "SHOP_PRODUCT", content: { productId: String(product.id) } }
  await sendMessage(ann, group, offer)
  // The two locked posts need different keys: this payment opens the one with a price, and the
  // subscription below the one for subscribers.
  await pay(ann, "/post", { roomId: club.id, messageUuid: bought.uuid })
  const card = { paymentMethodId: await createCard() }
  await request(ann, `/subscriptions/subscribe/${plan.id}`, card)

  await offline!.context().setOffline(false)
  await sleeping!.goto("/")
  const fresh = await openAs(ann, TABLET)
  const compare = async (name: string, expected: RegExp, pages: (Page | undefined)[]) => {
    // The new device is polled until it shows the expected changes. Only then is its text read as
    // the standard for the others.
    await expect.poll(() => readChat(fresh.page, name)).toMatch(expected)
    const shown = await readChat(fresh.page, name)
    for (const page of pages)
      await expect.poll(() => readChat(page!, name), { timeout: 60_000 }).toBe(shown)
  }
  await compare("Weekend", /At seven.*👍/s, [offline, sleeping, withoutSocket])
  // Matches only if the texts of both locked posts are shown, in this order. The `s` flag lets the
  // dot cross line breaks.
  const unlocked = /mill.*waterfall/s
  await compare("Club", unlocked, [offline, sleeping])
  // The service tells only over the websocket how much was paid for a post.
  await expect.poll(() => readChat(withoutSocket!, "Club"), { timeout: 60_000 }).toMatch(unlocked)
})

/** Opens a room, reads the messages of all its topics, and returns to the rooms. */
const readChat = async (page: Page, name: string): Promise<string> => {
  // Has to start at the list of rooms and ends there again, so that polls can call it repeatedly.
  await openRoom(page, name)
  await page.getByRole("tab", { name: "All Events" }).tap()
  await rowsOf(page).first().waitFor()
  const text = await page.getByTestId("messages_list").innerText()
  await page.goBack()
  await page.getByTestId("list_item").first().waitFor()
  return text
}

/**
 * Sorted, so a different order of the rooms doesn't count as a difference.
 */
const readRooms = async (page: Page) => (await page.getByTestId("list_item").allInnerTexts()).sort()

/** Reads the rooms, the privacy settings and the blocked people, and ends with the settings. */
const readScreens = async (page: Page) => {
  const rooms = await readRooms(page)
  await page.getByRole("tab", { name: "Settings" }).tap()
  await page.getByRole("button", { name: "Privacy and Security" }).tap()
  await page.getByRole("button", { name: "Blocked users" }).tap()
  // Matches test ids that are a single capitalised word, such as "Carl", and so picks the people
  // out of the list's other elements.
  const people = page.getByTestId("users_list").getByTestId(/^[A-Z][a-z]+$/)
  await people.first().waitFor()
  const blocked = (await people.evaluateAll((all) => all.map((one) => one.dataset.testid))).sort()
  await page.goBack()
  await page.getByRole("switch").first().waitFor()
  const switches = await page
    .getByRole("switch")
    .evaluateAll((all) => all.map((one) => one.getAttribute("aria-checked") === "true"))
  return { rooms, blocked, switches }
}
