/*
 * Checks the list of rooms and the gestures around it on a touch screen. One user's messages are
 * sent from outside the browser while the other's list is open, and the first visible row must
 * change each time, also after a reload and a start without a network. The other tests send
 * touches at fixed places, or shift the screen by hand, to see that neither the tabs, the back
 * icon nor scrolling moves the user somewhere unwanted.
 */
import { expect, test } from "vitest"
import { createPerson, createRoom, openAs, say } from "./people.ts"

test.each([
  {
    locale: "en-US",
    width: 360,
    height: 640,
    title: "My groups",
    topic: "#General",
    unread: "Unread messages",
  },
  {
    locale: "ru-RU",
    width: 430,
    height: 932,
    title: "Мои группы",
    topic: "#Главный",
    unread: "Непрочитанные сообщения",
  },
])("messages of another user appear in the list of rooms at once, $locale", async (device) => {
  const { locale, width, height, title, topic, unread } = device
  const [ann, ben] = await Promise.all([createPerson("Ann"), createPerson("Ben")])
  const chess = await createRoom(ben, "Chess club", [ann])
  const garden = await createRoom(ben, "Garden", [ann])
  const { context, page } = await openAs(ann, { locale, viewport: { width, height } })
  await page.getByRole("heading", { name: title }).waitFor()

  /** The text of the first room in the list. */
  const first = () =>
    page.getByTestId("list_item").evaluateAll((rows) => {
      const top = (row: Element) => row.getBoundingClientRect().top
      // The order in the document needn't be the order on the screen, so rows are sorted by
      // position. Hidden rows have a rectangle of zeros and drop out.
      const shown = rows.filter((row) => top(row) > 0).sort((one, other) => top(one) - top(other))
      return shown[0]?.textContent
    })
  // The parts must follow each other in this order with anything between them. They are pieces of
  // a regular expression, so callers escape characters such as the question mark.
  const showsFirst = (...parts: string[]) =>
    expect.poll(first).toMatch(new RegExp(parts.join(".*")))

  await say(ben, chess, "Your move")
  await showsFirst("Chess club", topic, "Ben: Your move")
  // The rooms take turns, so each message has to move its room to the top.
  await say(ben, garden, "Tulips!")
  await showsFirst("Garden", topic, "Ben: Tulips!")
  const chessRow = page.getByTestId("list_item").filter({ hasText: "Chess club" })
  await say(ben, chess, "Still there?")
  await showsFirst("Chess club", "Ben: Still there\\?")
  await chessRow.getByLabel(unread).waitFor()

  await page.reload()
  await showsFirst("Chess club", "Ben: Still there\\?")

  // Only an active service worker can answer the reload without a network.
  await page.evaluate(() => navigator.serviceWorker.ready)
  await context.setOffline(true)
  // Sent outside Ann's browser, so her being offline doesn't stop it.
  await say(ben, garden, "It rains")
  await page.reload()
  await page.getByTestId("sign_up_button").waitFor()
  await context.setOffline(false)
  await showsFirst("Garden", "Ben: It rains")
})

test("a swipe over the rooms turns to the next tab, but never leaves the client", async () => {
  const { context, page } = await openAs(await createPerson("Ann"))
  // Playwright's own touchscreen can only tap, so moves go through the browser's debugging
  // protocol.
  const touches = await context.newCDPSession(page)
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", ...places: number[]) =>
    touches.send("Input.dispatchTouchEvent", {
      type,
      touchPoints: places.map((x) => ({ x, y: 480 })),
    })
  const swipe = async (from: number, to: number) => {
    await touch("touchStart", from)
    // Ten even steps: from 250 to 40 the finger moves by 21 each time, to 229, 208 and so on down
    // to 40.
    for (let step = 1; step <= 10; step += 1)
      await touch("touchMove", from + ((to - from) * step) / 10)
    await touch("touchEnd")
  }
  const selected = page.getByRole("tab", { selected: true })
  const first = await selected.getAttribute("aria-label")
  await swipe(250, 40)
  await expect.poll(() => selected.getAttribute("aria-label")).not.toBe(first)
  await swipe(60, 320)
  await expect.poll(() => selected.getAttribute("aria-label")).toBe(first)
  // The first tab is already selected, so this swipe has no tab to turn to.
  await swipe(60, 320)
  // The browser would go back in its history now.
  await page.waitForTimeout(500)
  expect(await selected.getAttribute("aria-label")).toBe(first)
})

test("a double tap on the back icon doesn't press the user's picture, which is in the same place", async () => {
  const { page } = await openAs(await createPerson("Ann"))
  await page.getByTestId("list_item").first().tap()
  await page.getByRole("button", { name: "Go back" }).waitFor()
  // The screen slides in.
  await page.waitForTimeout(500)
  // Measured once, so the second tap hits the same spot whatever the first one has brought there.
  const icon = await page.getByRole("button", { name: "Go back" }).boundingBox()
  for (let tap = 0; tap < 2; tap += 1) {
    await page.touchscreen.tap(icon!.x + icon!.width / 2, icon!.y + icon!.height / 2)
    await page.waitForTimeout(200)
  }
  // Leaves time for a screen that was opened by mistake to change the address.
  await page.waitForTimeout(500)
  expect(new URL(page.url()).pathname).toBe("/")
})

test("scrolling to a row doesn't move the screen that is just sliding in", async () => {
  const { page } = await openAs(await createPerson("Ann"))
  const shift = await page
    .getByTestId("list_item")
    .first()
    .evaluate((row) => {
      const screen = row.closest("main")!
      screen.style.transform = "translateX(60px)"
      // Browsers do this for screen readers, for example.
      row.scrollIntoView({ inline: "end" })
      // The left edge stays at 60 unless scrolling to the row has moved something around the
      // screen.
      return screen.getBoundingClientRect().left
    })
  expect(shift).toBe(60)
})
