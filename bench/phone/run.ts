/*
 * Measures how long a user of a slowed-down phone waits on the main screens, and how much work the
 * page does meanwhile. Each round fills a new account through the server, opens a new phone on the
 * slow network, signs in and then walks through the parts. Each part drives the real screens and
 * puts its times into the shared `report`, which is printed after the last round. A part starts
 * and ends on the list of rooms, so that any of them can be left out.
 */
import { inject, test } from "vitest"
import {
  control,
  createPerson,
  type Person,
  readMessages,
  request,
  sendMessage,
  signIn,
} from "../../e2e/people.ts"
import { takePhone } from "../../e2e/phone.ts"
import {
  measureBlocking,
  measureFling,
  measureKey,
  measureLoading,
  measureTap,
  type Phone,
  slowDown,
} from "./measure.ts"
import { Report } from "./report.ts"
import { openSlowNetwork } from "./slowNetwork.ts"

/** How often everything is measured, each time with a new phone and a new account. */
const ROUNDS = Number(process.env.ROUNDS ?? 3)
/** How often most taps are measured in each round. */
const TAPS = 4
/** For example "room home", to measure only these screens. */
const PARTS = process.env.PARTS?.split(" ")

/**
 * Shared by all rounds, so that each median covers the samples of every round.
 */
const report = new Report()

test("measures the client on a mid-range phone", async () => {
  const network = await openSlowNetwork(inject("address"))
  for (let round = 0; round < ROUNDS; round++) {
    const ann = await createPerson("Ann")
    await control("history", { phone: ann.phone, rooms: 1000, messages: 10_000 })
    await createGroup(ann)
    await createAppointments(ann)
    // The newest room has 5,000 messages.
    await control("history", { phone: ann.phone, rooms: 1, messages: 5000 })

    const { context, page } = await takePhone({ baseURL: network.address })
    const phone = await slowDown(page)
    // The keys are the names that `PARTS` can contain. The parts run in this order, whatever the
    // order in `PARTS`.
    const parts = { start: measureStart, room: measureRoom, group: measureGroup, home: measureHome }
    // Runs even if `PARTS` leaves out everything else, because it also signs in, and the parts
    // need the list of rooms.
    await measureFirstVisit(phone, ann)
    for (const [name, measurePart] of Object.entries(parts))
      if (!PARTS || PARTS.includes(name)) await measurePart(phone)
    // Closes the phone with its stored data, so that the next round has a real first visit again.
    await context.close()
  }
  network.close()
  report.print()
})

/** Creates a group with 5,000 members and a message with a picture. */
const createGroup = async (ann: Person) => {
  const { id } = await control<{ id: number }>("group", { phone: ann.phone })
  await request(ann, `/rooms/${id}`, { paymentRule: "PAID" }, "PATCH")
  const rooms = await request<{ id: number; name: string }[]>(ann, "/rooms", {})
  // The picture isn't uploaded here. The content of an existing attachment is sent again to the
  // group, where `measureGroup` looks for it.
  const example = rooms.find(({ name }) => name === "Every Kind of Message")!
  const messages = await readMessages(ann, example)
  const { type, content } = messages.findLast((message) => message.type === "ATTACHMENT")!
  await sendMessage(ann, { id }, { type, content })
}

/** Creates 2,000 appointments, two on each day from last year on. */
const createAppointments = async (ann: Person) => {
  const ben = await createPerson("Ben")
  for (const hour of [9, 15]) {
    // One request for each hour, with 1,000 days each. Index 0 is 365 days ago, index 365 is today
    // and index 999 is 634 days ahead, so the agenda has entries on both sides of today.
    const appointmentDates = Array.from({ length: 1000 }, (_, index) => {
      const today = new Date().setUTCHours(hour, 0, 0, 0)
      return new Date(today + (index - 365) * 86_400_000).toISOString()
    })
    await request(ann, "/v2/appointments", {
      ownerId: ann.id,
      title: "Lesson",
      details: "Guitar lesson",
      price: 50,
      repeatType: "DAY",
      appointmentDates,
      invites: [{ invitedUserId: ben.id }],
    })
  }
}

/**
 * Only the greeting is timed. The rest brings the phone into the state that the parts expect:
 * signed in, with the rooms loaded.
 */
const measureFirstVisit = async (phone: Phone, ann: Person) => {
  const { page } = phone
  const greeting = await measureLoading(phone, () => page.goto("/"), GREETING)
  report.add("first visit to the greeting", greeting, 1500)
  await page.waitForTimeout(3000)
  await signIn(page, ann)
  await page.locator(ROOM).first().waitFor()
  // Waits for an active service worker, so that its installation doesn't fall into the later
  // measurements.
  await page.evaluate(() => navigator.serviceWorker.ready)
  await page.waitForTimeout(3000)
}

/**
 * Reloads with the account signed in and the data of earlier loads in place, unlike the first
 * visit. Three rounds of four reloads give 12 samples.
 */
const measureStart = async (phone: Phone) => {
  const { page } = phone
  for (let time = 0; time < TAPS; time++) {
    const list = await measureLoading(phone, () => page.reload(), ROOM)
    report.add("reload to the list of 1,000 rooms", list, 1500)
    await page.waitForTimeout(3000)
  }
}

const measureRoom = async (phone: Phone) => {
  const { page } = phone
  // The exact match keeps "Room 10" or "Room 100" from being found too.
  const room = page.locator(ROOM).filter({ has: page.getByText("Room 1", { exact: true }) })
  // Can be measured only once per round, because afterwards the phone has messages of this room.
  // The time ends when two messages are visible.
  const first = await measureTap(phone, room, MESSAGE, 2)
  report.add("first opening of a room with 5,000 messages", first, 500)
  // Until all its messages are stored.
  await page.waitForTimeout(10_000)

  // Each pass starts and ends inside the room. It opens the room twice, since one tap can be timed
  // only until one selector appears: first the title, then the messages.
  for (let time = 0; time < TAPS; time++) {
    const back = page.getByTestId("ARROW").last()
    report.add("back to the rooms list", await measureTap(phone, back, ROOM), 100)
    await page.waitForTimeout(PAUSE)
    const screen = await measureTap(phone, room, part("room_title"))
    report.add("tap on a room until its screen is visible", screen, 100)
    await goBack(phone)
    const messages = await measureTap(phone, room, MESSAGE, 2)
    report.add("tap on a room until its messages are visible", messages, 300)
    await page.waitForTimeout(PAUSE)
    const menu = await measureTap(phone, page.getByTestId("menu_popup_button"), part("menu_popup"))
    report.add("room menu visible", menu, 100)
    await page.keyboard.press("Escape")
    await page.waitForTimeout(PAUSE)
  }

  const field = page.getByTestId("chat_message_input")
  // Key presses go to the focused element, so the field needs the focus before the first letter.
  await field.tap()
  for (let time = 0; time < TAPS; time++) {
    await page.waitForTimeout(PAUSE)
    // The field is visible already, so the time ends with the first frame painted after the key
    // press.
    const letter = await measureKey(phone, "a", part("chat_message_input"))
    report.add("typed letter until visible", letter, 50)
    // The number makes each text different. With the same text, the message of the previous pass
    // would match at once and end the measurement too early.
    const text = `Message ${time}`
    // Replaces the typed letter, so that the message consists of exactly the text that the
    // selector looks for.
    await field.fill(text)
    await page.waitForTimeout(PAUSE)
    const send = page.getByTestId("send_button")
    const message = await measureTap(phone, send, `${MESSAGE} ${part(text)}`)
    report.add("sent message visible", message, 100)
  }
  await field.blur()
  await page.waitForTimeout(PAUSE)

  // Its result is the sum of the long tasks, not the time until the panel is visible.
  const panel = await measureBlocking(phone, page.getByTestId("add_reaction").last())
  report.add("emoji panel blocks taps for", panel, 50)
  await page.keyboard.press("Escape")
  await page.waitForTimeout(PAUSE)
  const fling = await measureFling(phone, MESSAGE, "up")
  report.addFling("fling through 5,000 messages", fling)
  await goBack(phone)
}

const measureGroup = async (phone: Phone) => {
  const { page } = phone
  await page.getByTestId("home_screen").getByText("Large group").tap()
  const picture = page.getByRole("button", { name: /\.png$/ }).last()
  await picture.waitFor()
  await page.waitForTimeout(PAUSE)
  for (let time = 0; time < TAPS; time++) {
    const viewer = await measureTap(phone, picture, "[aria-label=Save]")
    report.add("picture visible", viewer, 100)
    await goBack(phone)
  }

  await page.getByTestId("paid-variant").tap()
  const product = page.getByText("New Product")
  await product.waitFor()
  await page.waitForTimeout(PAUSE)
  // Has no target, so the report shows its time without one.
  const form = await measureTap(phone, product, part("product_name_input"))
  report.add("form for a new product in the shop", form)
  await goBack(phone)

  await page.getByTestId("room_title").tap()
  const members = page.getByTestId("watchers_list").getByText("Members")
  await members.waitFor()
  await page.waitForTimeout(PAUSE)
  // Matches the buttons inside the member list only, as other parts of the screen can have buttons
  // too.
  const rows = `${part("room_members")} [role=button]`
  for (let time = 0; time < TAPS; time++) {
    report.add("list of 5,000 members", await measureTap(phone, members, rows, 2))
    await page.waitForTimeout(PAUSE)
    const profile = await measureTap(phone, page.locator(rows).nth(2), part("about_data"))
    report.add("profile of a member", profile)
    // Two steps back, from the profile to the members and from there to the screen with the link
    // that the next pass taps.
    await goBack(phone)
    await goBack(phone)
  }
  await goBack(phone)
  await goBack(phone)
}

const measureHome = async (phone: Phone) => {
  const { page } = phone
  await page.getByTestId("home_screen").getByRole("button", { name: "Ann" }).first().tap()
  const calendar = page.getByRole("button", { name: "My calendar" })
  await calendar.waitFor()
  await page.waitForTimeout(PAUSE)
  for (let time = 0; time < TAPS; time++) {
    const agenda = await measureTap(phone, calendar, part("appointment_calendar_screen"))
    report.add("agenda", agenda)
    await goBack(phone)
  }
  // The loop has left the calendar again, so it is opened once more, this time without measuring.
  await calendar.tap()
  await page.getByTestId("agenda").waitFor()
  await page.waitForTimeout(PAUSE)
  // The agenda's rows are found by their place: the element right after each heading.
  const days = await measureFling(phone, `${part("agenda")} h2 + *`, "down")
  report.addFling("fling through 2,000 appointments", days)
  await goBack(phone)
  await goBack(phone)

  const fling = await measureFling(phone, ROOM, "down")
  report.addFling("fling through 1,000 rooms", fling)
  // Starts the search from a newly loaded list instead of one that has been scrolled far down.
  await page.reload()

  const field = page.getByRole("searchbox")
  const found = `${part("search_list")} ${ROOM}`
  for (let time = 0; time < TAPS; time++) {
    await field.tap()
    // Only the last letter of "coffee" is timed. The five before it are typed without measuring.
    await page.keyboard.type("coffe")
    report.add("search until the first results", await measureKey(phone, "e", found))
    await page.waitForTimeout(PAUSE)
    // Typing adds to what is in the field, so it has to be empty before the next pass.
    await field.fill("")
    await page.waitForTimeout(PAUSE)
  }
}

/**
 * Goes back through the browser's history. The pause keeps the animation and the remaining work
 * out of the next measurement.
 */
const goBack = async ({ page }: Phone) => {
  await page.goBack()
  await page.waitForTimeout(PAUSE)
}

/**
 * Matches the whole test ID. Selectors joined by a space find the second one inside the first.
 */
const part = (testId: string) => `[data-testid="${testId}"]`
const GREETING = part("sign_up_button")
const ROOM = part("list_item")
const MESSAGE = part("message_container")

/** In ms. Until a screen has finished its animation and its work. */
const PAUSE = 1000
