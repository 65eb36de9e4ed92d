/*
 * Runs the list in a real browser and checks what the viewer gets to see: which rows are on the
 * screen, where they are painted, and what is opened or requested. Every test has a new room, into
 * whose local data `fill` writes messages directly; a further `render` passes new props, such as
 * the end of loading. The list reacts in later frames, so the tests wait for a result, or for a
 * fixed time where nothing may happen. Rows are recognized by the numbered names in their texts,
 * which edits therefore have to keep.
 */
import { afterEach, beforeAll, beforeEach, expect, onTestFinished, test, vi } from "vitest"
import { cdp, page, userEvent } from "vitest/browser"
import { api, signInForAll } from "@/data/hooks/testSession"
import {
  CompressionLevel,
  DEFAULT_TOPIC_ID,
  generateId,
  Localization,
  MessageState,
  MessageType,
  PaymentRule,
  RoomType,
} from "@/foundation"
import { mediaDirectory, writeFile } from "@/platform/files"
import { Navigation } from "@/platform/navigation"
import { CoverableScreen, coverScreen } from "@/testing/coverScreen"
import { pressLong, putFinger } from "@/testing/fingers"
import { control } from "@/testing/localService"
import { makeSound } from "@/testing/media"
import { render } from "@/testing/render"
import { List, makeMessages, storeMessages } from "./testList"

const viewer = signInForAll()
// The tests find elements by their English texts, such as "7 unread messages".
beforeAll(() => Localization.setLocale("en"))

let place: { roomId: string; topicId: string }
beforeEach(async () => {
  const { data } = await api.http.createRoom({ type: RoomType.GROUP, name: "Weekend" })
  // The topic is read from the local data below, which has to learn of the new room first.
  await api.syncRooms()
  const topic = api.db.getCollection("Topic").filtered("roomId == $0", data.id)[0]!
  place = { roomId: data.id, topicId: topic.id }
  // A complete history would delete the messages of the tests, which the service doesn't know.
  await api.syncMessages({ roomId: data.id })
})
afterEach(() => vi.restoreAllMocks())

const MINUTE = 60_000
/**
 * Returns the messages with the oldest one first, so the message at index 19 is "Message 20".
 */
const fill = (count: number, options?: Parameters<typeof makeMessages>[2]) => {
  const messages = makeMessages({ ...place, creatorId: "ben" }, count, options)
  storeMessages(api, messages)
  return messages
}
const react = ({ uuid: messageUUID }: { uuid: string }) => {
  const reaction = { id: `${messageUUID}|👍`, messageUUID, content: "👍", count: 1 }
  api.db.save("Reaction", { ...reaction, roomId: place.roomId })
}
const edit = ({ id }: { id: string }, message: string) =>
  api.db.save("Message", { id, modified: new Date(), content: { message } })
/** Turns a message into a reply to another one. */
const quote = (
  { id, content }: { id: string; content: object },
  original: { id: string; uuid: string },
) => {
  const { id: originalId, uuid } = original
  const quoting = { ...content, original: { id: originalId, uuid } }
  api.db.saveAll("Message", [{ id, originalId, content: quoting }])
}
const list = () => page.getByTestId("messages_list")

const turnWheel = async (deltaY: number) => {
  // The tests run in a frame, but the browser expects coordinates of the whole page. Without the
  // position of the frame, the wheel could turn outside the list.
  const { left = 0, top = 0 } = window.frameElement?.getBoundingClientRect() ?? {}
  const at = { x: left + 100, y: top + 100 }
  await cdp().send("Input.dispatchMouseEvent", { type: "mouseWheel", deltaX: 0, deltaY, ...at })
  // The browser may scroll smoothly after the event, so this returns only when the position has
  // stayed the same for 200 milliseconds. A negative `deltaY` leads up to older messages.
  let place: number
  do {
    place = list().element().scrollTop
    await new Promise((resolve) => setTimeout(resolve, 200))
  } while (list().element().scrollTop !== place)
}

/** The visible rows, from top to bottom. */
const rows = () => {
  const box = list().element().getBoundingClientRect()
  return page
    .getByTestId("message_container")
    .elements()
    .filter((row) => {
      // A row counts as soon as a part of it is visible. One that merely touches the edge of the
      // list doesn't.
      const { top, bottom } = row.getBoundingClientRect()
      return bottom > box.top && top < box.bottom
    })
    .sort((a, b) => a.getBoundingClientRect().top - b.getBoundingClientRect().top)
}
/**
 * The full stop must follow the number, so the name is the complete one at the start of a text and
 * not a part of it.
 */
const nameOf = (row?: Element) =>
  /(Message|Missed|Fetched|New) \d+(?=\.)/.exec(row?.textContent ?? "")?.[0]
/**
 * Finds the first row that ends below the middle. In a list from 0 to 800, a row from 300 to 380
 * is passed over, and the next one, from 380 to 460, is returned.
 */
const middleRow = () => {
  const { top, height } = list().element().getBoundingClientRect()
  return rows().find((row) => row.getBoundingClientRect().bottom > top + height / 2)
}

/** Returns the position of the element in the frame that is painted next. */
const getPaintedTop = (element: Element) =>
  new Promise<number>((resolve) => {
    // The observer reports after the layout of a frame, when animation callbacks have already run.
    // A correction that the list makes in time is thus included, while `getBoundingClientRect`
    // right after a change could return a position that is never painted.
    const observer = new IntersectionObserver(([entry]) => {
      observer.disconnect()
      resolve(entry!.boundingClientRect.top)
    })
    observer.observe(element)
  })

test.each([
  ["a fast phone, old messages", 1, 6000],
  ["a slow phone, old messages", 6, 6000],
  ["a fast phone, messages near the end", 1, 60],
])("on %s keep their position, whatever changes around them", async (_, rate, distance) => {
  await cdp().send("Emulation.setCPUThrottlingRate", { rate })
  // The slower processor is a setting of the browser, and would otherwise remain for the tests
  // that follow.
  onTestFinished(async () => {
    await cdp().send("Emulation.setCPUThrottlingRate", { rate: 1 })
  })
  const messages = fill(2000)
  const find = (row?: Element) => messages[Number(nameOf(row)!.split(" ")[1]) - 1]!
  render(<List {...place} />)
  await vi.waitFor(() => expect(rows().length).toBeGreaterThan(2))
  await turnWheel(-distance)

  const long = "Much longer than before. ".repeat(12)
  // These are functions because each one looks up the visible rows when it runs. The edits repeat
  // the name of their message, since `find` needs it to get from a row to its message.
  const changes: Record<string, () => unknown> = {
    "a shorter text above": () => edit(find(rows()[0]), `${nameOf(rows()[0])}.`),
    "new messages": () => fill(3, { name: "New", until: Date.now() + MINUTE }),
    "older ones, loaded above": () => fill(700, { until: Date.now() - 2100 * MINUTE }),
    "some in between": () => fill(50, { until: Date.now() - 300 * MINUTE }),
    "a reaction above": () => react(find(rows()[0])),
    "an edit above": () => edit(find(rows()[0]), `${nameOf(rows()[0])}. ${long}`),
    "an edit out of sight": () => {
      // The message just before the highest visible one, so its row lies above the screen.
      const above = messages[messages.indexOf(find(rows()[0])) - 1]!
      edit(above, `Message 0. ${long}`)
    },
    "an edit below": () => edit(find(rows().at(-1)), `${nameOf(rows().at(-1))}. ${long}`),
    "one deleted above": () =>
      api.db.save("Message", { id: find(rows()[0]).id, state: MessageState.REMOVED }),
  }
  // When rows become shorter, the browser may correct the scroll position and report that before
  // the list can notice the change.
  const scroll = new MutationObserver(() => list().element().dispatchEvent(new Event("scroll")))
  scroll.observe(list().element(), { subtree: true, childList: true, characterData: true })
  onTestFinished(() => scroll.disconnect())
  const read = middleRow()!
  const top = await getPaintedTop(read)
  // Every position is compared with the one before the first change, so small shifts can't add up
  // unnoticed. `read` stays the same element throughout, which means that the list must not
  // replace the row either. Fifteen frames leave time for late measurements, and a jump in a
  // single one of them is enough to fail.
  for (const [name, change] of Object.entries(changes)) {
    change()
    for (let frame = 0; frame < 15; frame += 1) {
      await new Promise(requestAnimationFrame)
      expect(await getPaintedTop(read), name).toBe(top)
    }
  }
})

test("a high message in the middle keeps its position when a low one above it changes", async () => {
  const messages = fill(30)
  const [low, high] = messages.slice(15, 17) as [(typeof messages)[0], (typeof messages)[0]]
  edit(low, `Message 16. ${"One line more. ".repeat(10)}`)
  edit(high, `Message 17. ${"One line more. ".repeat(60)}`)
  render(<List {...place} messageUuidToScrollTo={high.uuid} />)
  await vi.waitFor(() => expect(nameOf(middleRow())).toBe("Message 17"))
  const read = middleRow()!
  // Puts the top of the high row 20 points above the middle, if the list starts at the top of the
  // frame. With a row at 100 in a list 800 high, 100 - 400 + 20 = -280 moves the rows down to 380.
  // The middle is then barely inside this row, and a small error in the calculation would pick its
  // neighbour.
  await turnWheel(read.getBoundingClientRect().top - list().element().clientHeight / 2 + 20)
  expect(middleRow()).toBe(read)
  const top = await getPaintedTop(read)
  edit(low, "Message 16.")
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(await getPaintedTop(read)).toBe(top)
})

test("the rows follow the finger up to the first message of a young chat", async () => {
  fill(32, { isShort: true })
  render(<List {...place} />)
  await vi.waitFor(() => expect(nameOf(rows().at(-1))).toBe("Message 32"))
  // Each round drags the rows down by up to 300 points and picks a new row to observe, because the
  // former one may have left the screen. A row that moves further than the finger would reveal a
  // jump, for example when the empty space above the first message is removed.
  while (nameOf(rows()[0]) !== "Message 1") {
    const row = middleRow()!
    const { top } = row.getBoundingClientRect()
    const finger = await putFinger(list().element())
    await finger.moveTo({ dy: 300 })
    // Resting first, so that the list doesn't glide on.
    await new Promise((resolve) => setTimeout(resolve, 100))
    const moved = row.getBoundingClientRect().top - top
    await finger.lift()
    expect(moved).toBeLessThan(301)
    // Browsers ignore the first movements, and a busy one combines them.
    if (list().element().scrollTop > 0) expect(moved).toBeGreaterThan(200)
  }
})

test("a link leads to its message, also while newer and older ones are still arriving", async () => {
  fill(30, { until: Date.now() - 60 * MINUTE })
  const linked = fill(8, { name: "New", read: false, isShort: true })[5]!
  render(<List {...place} isLoading messageUuidToScrollTo={linked.uuid} />)
  await vi.waitFor(() => expect(nameOf(rows().at(-1))).toBe("New 8"))
  fill(10, { name: "Missed", until: Date.now() - 20 * MINUTE, read: false })
  fill(3, { name: "Fetched", until: Date.now() + 5 * MINUTE, read: false })
  render(<List {...place} isLoading={false} messageUuidToScrollTo={linked.uuid} />)
  // A count of zero shows that the list has dealt with the messages that came last. The pause
  // after it gives a wrong scroll the time to happen before the rows are checked.
  await vi.waitFor(() => expect(api.getUnreadMessagesV2(place)).toBe(0))
  await new Promise((resolve) => setTimeout(resolve, 200))
  expect(rows().map(nameOf)).toContain("New 6")
})

test("a short chat scrolls to new messages again once the keyboard has closed", async () => {
  onTestFinished(() => page.viewport(390, 844))
  fill(4)
  // The low window stands for one with an open keyboard. The list is scrolled away from its end in
  // it, but in the high window all four messages fit, so it is at its end again without any
  // scrolling and has to follow new messages.
  await page.viewport(390, 300)
  render(<List {...place} />)
  await vi.waitFor(() => expect(nameOf(rows().at(-1))).toBe("Message 4"))
  await turnWheel(-100)
  await page.viewport(390, 844)
  await vi.waitFor(() => expect(rows()).toHaveLength(4))
  fill(20, { name: "New", until: Date.now() + 30 * MINUTE })
  await vi.waitFor(() => expect(nameOf(rows().at(-1))).toBe("New 20"))
})

test("an answer to the only new message isn't preceded by a mark for unread messages", async () => {
  fill(20, { until: Date.now() - 8 * MINUTE })
  fill(1, { name: "Missed", until: Date.now() - MINUTE, read: false })
  render(<List {...place} />)
  await vi.waitFor(() => expect(api.getUnreadMessagesV2(place)).toBe(0))
  fill(1, { name: "New" })
  // The mark must not appear even for a moment, so each of the frames is checked and not only the
  // final state.
  for (let frame = 0; frame < 15; frame += 1) {
    await new Promise(requestAnimationFrame)
    expect(page.getByText(/unread message/).query()).toBeNull()
  }
  expect(nameOf(rows().at(-1))).toBe("New 1")
})

test("a topic opens at the first unread message, and scrolls to new ones once it is at its end", async () => {
  fill(93, { until: Date.now() - 8 * MINUTE })
  fill(7, { name: "Missed", read: false })
  render(<List {...place} />)
  await expect.element(page.getByText("7 unread messages")).toBeVisible()
  expect(nameOf(middleRow())).toBe("Missed 1")
  expect(api.getUnreadMessagesV2(place)).toBe(0)

  await page.getByTestId("scroll_to_newest").click()
  await vi.waitFor(() => expect(nameOf(rows().at(-1))).toBe("Missed 7"))
  // Back within 100 points of the end, the list forgets which messages were unread, and the
  // separator goes away.
  await expect.element(page.getByText("7 unread messages")).not.toBeInTheDocument()
  fill(1, { name: "New", until: Date.now() + MINUTE })
  await vi.waitFor(() => expect(nameOf(rows().at(-1))).toBe("New 1"))

  // Several messages arrive together after a reconnect.
  render(<List {...place} isLoading />)
  fill(20, { name: "Fetched", until: Date.now() + 30 * MINUTE, read: false })
  await expect.element(page.getByText("20 unread messages")).toBeVisible()
  render(<List {...place} isLoading={false} />)
  await vi.waitFor(() => expect(nameOf(middleRow())).toBe("Fetched 1"))
})

test("messages that arrive after a newer one are marked as read, too", async () => {
  fill(2, { until: Date.now() - 8 * MINUTE })
  render(<List {...place} />)
  fill(1, { name: "New", read: false })
  await vi.waitFor(() => expect(api.getUnreadMessagesV2(place)).toBe(0))
  // These are older than "New", which is already read. Looking only at the newest message would
  // miss them.
  fill(2, { name: "Missed", until: Date.now() - MINUTE, read: false })
  await vi.waitFor(() => expect(api.getUnreadMessagesV2(place)).toBe(0))
})

/**
 * Each way waits until the list has arrived, because the test then takes the row in the middle as
 * the one that has to stay.
 */
const goTo = {
  "by scrolling": () => turnWheel(300),
  "with the button": async () => {
    await page.getByTestId("scroll_to_newest").click()
    await vi.waitFor(() => expect(nameOf(rows().at(-1))).toBe("New 15"))
  },
  "with a quote": async () => {
    await page.getByTestId("message_quote").click()
    await vi.waitFor(() => expect(nameOf(middleRow())).toBe("Message 20"))
  },
  "for the pinned message": async () => {
    // In the order of creation, index 19 is "Message 20", the same message to which the quote
    // leads.
    const { uuid } = api.db.getCollection("Message").sorted("created")[19]!
    render(<List {...place} isLoading messageUuidToScrollTo={uuid!} />)
    await vi.waitFor(() => expect(nameOf(middleRow())).toBe("Message 20"))
  },
}
test.each([
  ["the list moves up to", 10, undefined],
  ["the list moves to its end because of too many", 40, undefined],
  ["a list that the user has left by scrolling doesn't move to", 10, "by scrolling"],
  ["a list that the user has left with the button doesn't move to", 10, "with the button"],
  ["a list that the user has left with a quote doesn't move to", 10, "with a quote"],
  ["a list left for the pinned message doesn't move to", 10, "for the pinned message"],
] as const)("%s older unread messages that arrive while it opens", async (_, count, way) => {
  const messages = fill(60, { until: Date.now() - 90 * MINUTE })
  quote(fill(15, { name: "New", read: false })[0]!, messages[19]!)
  render(<List {...place} isLoading />)
  await expect.element(page.getByText("15 unread messages")).toBeVisible()
  if (way) await goTo[way]()
  // A list that the viewer has left must keep its row. Otherwise the number of unread messages
  // decides: 15 + 10 = 25 can be marked, so the list moves up to the first of them, but 15 + 40 =
  // 55 is more than the 50 that get a mark, and the list goes to its end. The limit for the added
  // ones is therefore 35.
  const expected = way ? nameOf(middleRow()) : count > 35 ? "New 15" : "Missed 1"
  fill(count, { name: "Missed", until: Date.now() - 20 * MINUTE, read: false })
  render(<List {...place} isLoading={false} />)
  await vi.waitFor(() => expect(api.getUnreadMessagesV2(place)).toBe(0))
  await new Promise((resolve) => setTimeout(resolve, 200))
  expect(rows().map(nameOf)).toContain(expected)
})

test("a list that opens while messages keep coming stays at its end", async () => {
  fill(900, { until: Date.now() - MINUTE })
  let count = 0
  // The count also moves the time forward by a minute for each message, so the latest one written
  // is always the newest.
  const write = () => fill(1, { name: "New", until: Date.now() + MINUTE * ++count })
  const timer = setInterval(write, 20)
  // If this test fails, the timer must not write into the rooms of the next tests.
  onTestFinished(() => clearInterval(timer))
  render(<List {...place} />)
  await vi.waitFor(() => expect(count).toBeGreaterThan(40), 20_000)
  clearInterval(timer)
  // How many messages the timer has written varies, so the text to expect is taken from the newest
  // one in the local data.
  const { message } = api.db.getCollection("Message").sorted("created", true)[0]!.content!
  await vi.waitFor(() => expect(rows().at(-1)).toHaveTextContent(message!))
})

test("a topic whose unread messages fit on the screen scrolls to new ones", async () => {
  fill(2, { until: Date.now() - 8 * MINUTE })
  fill(2, { name: "Missed", read: false })
  render(<List {...place} />)
  await expect.element(page.getByText("2 unread messages")).toBeVisible()
  await vi.waitFor(() => expect(nameOf(rows().at(-1))).toBe("Missed 2"))
  // The messages come one by one with pauses, so the list passes from a state in which everything
  // fits on the screen to one in which it has to scroll.
  for (let index = 1; index <= 12; index++) {
    fill(1, { name: "New", until: Date.now() + index * MINUTE })
    await new Promise((resolve) => setTimeout(resolve, 150))
  }
  const isAtEnd = () => {
    const { scrollHeight, scrollTop, clientHeight } = list().element()
    // `scrollTop` can be a fraction while the two heights are rounded, hence the tolerance of one
    // point. A list without anything to scroll would fulfil the first condition as well, so it
    // must also have moved.
    return scrollHeight - scrollTop - clientHeight < 1 && scrollTop > 0
  }
  await vi.waitFor(() => expect(isAtEnd()).toBe(true))
})

test("the list can jump to any message of a large topic and back to the newest one", async () => {
  const messages = fill(20_000)
  // Takes the number from the name, so 500 leads to index 499. With 0 there is no message at index
  // -1, and the list gets no target any more.
  const show = (index: number) =>
    render(<List {...place} messageUuidToScrollTo={messages[index - 1]?.uuid} />)
  show(500)
  await vi.waitFor(() => expect(nameOf(middleRow())).toBe("Message 500"))
  show(12_000)
  await vi.waitFor(() => expect(nameOf(middleRow())).toBe("Message 12000"))
  show(0)
  await page.getByTestId("scroll_to_newest").click()
  await vi.waitFor(() => expect(nameOf(rows().at(-1))).toBe("Message 20000"))
})

test("the list scrolls smoothly to its end, also if new messages arrive on the way", async () => {
  fill(30)
  render(<List {...place} />)
  await vi.waitFor(() => expect(nameOf(rows().at(-1))).toBe("Message 30"))
  await turnWheel(-1200)
  const start = list().element().scrollTop
  // The event is dispatched directly, so the handler has run when the next line measures. A
  // simulated click takes longer, and the smooth scroll could be over by then.
  page
    .getByTestId("scroll_to_newest")
    .element()
    .dispatchEvent(new MouseEvent("click", { bubbles: true }))
  const moved = () => list().element().scrollTop - start
  // The way to the end is about 1200 points. A position between 50 and 1000 proves that the list
  // is still moving and hasn't jumped, and the new messages then arrive in the middle of that
  // movement.
  while (moved() < 50) await new Promise(requestAnimationFrame)
  expect(moved()).toBeLessThan(1000)
  fill(8, { name: "New", until: Date.now() + MINUTE })
  await vi.waitFor(() => expect(nameOf(rows().at(-1))).toBe("New 8"))
  fill(1, { name: "Fetched", until: Date.now() + 2 * MINUTE })
  await vi.waitFor(() => expect(nameOf(rows().at(-1))).toBe("Fetched 1"))
  expect(page.getByText(/unread message/).query()).toBeNull()
})

test.each([20, 500])("a press on a quote leads to the message %i rows above", async (distance) => {
  const messages = fill(1000)
  // With a distance of 20, the quoted message has index 1000 - 1 - 20 = 979 and is named "Message
  // 980", which is 1000 - 20.
  quote(messages.at(-1)!, messages.at(-1 - distance)!)
  render(<List {...place} />)
  const pressed = page.getByTestId("message_quote")
  // Changes of the rows can end a smooth scroll before it arrives.
  const interfere = () => list().element().scrollBy(0, 1)
  pressed.element().addEventListener("click", () => {
    // The extra scroll causes a scroll event itself, so without `once` it would go on calling
    // itself.
    list().element().addEventListener("scroll", interfere, { once: true })
  })
  await pressed.click()
  await vi.waitFor(() => expect(nameOf(middleRow())).toBe(`Message ${1000 - distance}`))
})

test("a press on a quote of a visible message doesn't keep the list from scrolling to new ones", async () => {
  const messages = fill(9, { isShort: true })
  quote(messages.at(-1)!, messages.at(-2)!)
  render(<List {...place} />)
  await page.getByTestId("message_quote").click()
  // The quoted message is already visible, so there is little or no way to go. The movement
  // towards it must end nevertheless, or the list would not follow the messages that come next.
  await new Promise((resolve) => setTimeout(resolve, 300))
  fill(8, { name: "New", until: Date.now() + 9 * MINUTE })
  await vi.waitFor(() => expect(nameOf(rows().at(-1))).toBe("New 8"))
})

test("a press on the quote of a moved message leads to its copy", async () => {
  const messages = fill(300)
  const id = generateId()
  // The id supplies the last two groups of the UUID: its first four characters, then the rest.
  const uuid = `00000000-0000-4000-${id.slice(0, 4)}-${id.slice(4)}`
  // This record differs from "Message 1" only in its ids, topic and state. The quote points to
  // this record, which belongs to another topic, so the list has to find the message that is shown
  // here.
  const moved = { ...messages[0]!, id, uuid, topicId: "old", state: MessageState.MOVED }
  api.db.saveAll("Message", [moved])
  quote(messages.at(-1)!, moved)
  render(<List {...place} />)
  await page.getByTestId("message_quote").click()
  // Nothing stands above the first message, so it can't get to the middle of the screen. The
  // highest row is checked instead.
  await vi.waitFor(() => expect(nameOf(rows()[0])).toBe("Message 1"))
})

test("a search shows results of the whole room, and opens them in their topics", async () => {
  const navigate = vi.spyOn(Navigation, "navigate").mockResolvedValue(undefined)
  const messages = fill(120)
  const whole = { ...place, topicId: DEFAULT_TOPIC_ID }
  render(<List {...whole} searchValue="message 11" />)
  // Eleven names contain the text: "Message 11" and "Message 110" to "Message 119".
  await expect.element(page.getByText("11 Results")).toBeVisible()
  expect(nameOf(rows().at(-1))).toBe("Message 119")
  // The highlighted part of a text is an element of its own, so the pattern fits each result. The
  // last one is in "Message 119", which is at index 118.
  await page
    .getByText(/^Message 11$/)
    .last()
    .click()
  const closeSearch = { isSearching: false, fullSearchValue: "" }
  const opened = { ...place, messageUuid: messages[118]!.uuid, ...closeSearch }
  await vi.waitFor(() => expect(navigate).toHaveBeenCalledWith("RoomChat", opened))

  // Comments open above the chat, so that "back" leads to the search. They have no own comments.
  api.db.saveAll("Message", [{ id: messages[118]!.id, isComment: true }])
  const text = page.getByText(/^Message 11$/).last()
  const row = page.getByTestId("message_container").filter({ has: text }).last()
  await expect.element(row.getByTestId("comments_button")).not.toBeInTheDocument()
  await text.click()
  const comments = expect.objectContaining({ ...place, commentId: messages[118]!.id })
  await vi.waitFor(() =>
    expect(navigate).toHaveBeenLastCalledWith("RoomChatWithMessage", comments, "Comments"),
  )
  render(<List {...whole} searchValue="nowhere" />)
  await expect.element(page.getByText("No results")).toBeVisible()
})

test("a message can be deleted in its menu, and is pale until the service has answered", async () => {
  // Created through the service and not with `fill`, because the service has to know the message
  // to delete it.
  await api.http.createMessage({
    ...place,
    id: "1234567812345678",
    type: "TEXT",
    content: { message: "Wrong room" },
  })
  await api.syncMessages(place)
  const onShowTipMessage = vi.fn()
  render(<List {...place} onShowTipMessage={onShowTipMessage} />)
  await pressLong(page.getByText("Wrong room"))
  await page.getByTestId("menu_popup").getByText("Delete").click()
  // Delays the news of the deletion by half a second, so that the pale state lasts long enough to
  // be observed.
  await control("fault", viewer.account!, { frame: "MESSAGE_REMOVED", delay: 500 })
  // The first "Delete" is the entry of the menu. This one is the button of the dialog that asks
  // for confirmation, and only it starts the deletion.
  await page.getByRole("alertdialog").getByRole("button", { name: "Delete" }).click()
  const waiting = () => document.querySelector("[data-waiting]")?.textContent
  await expect.poll(waiting).toContain("Wrong room")
  await vi.waitFor(() => expect(onShowTipMessage).toHaveBeenCalled())
  expect(onShowTipMessage.mock.lastCall).toEqual([
    { message: "1 message has been deleted", iconName: "trash-bold" },
  ])
  await expect.element(page.getByText("Wrong room")).not.toBeInTheDocument()
})

test("a failed offer that is sent again doesn't put the product into the shop a second time", async () => {
  const { roomId } = place
  await api.updateRoom({ id: roomId, paymentRule: PaymentRule.PAID })
  const bowl = { roomId, name: "Bowl", description: "Blue", price: 5, quantity: 1 }
  const { id: productId } = (await api.addProduct(bowl)).data
  const { id } = fill(1)[0]!
  const offer = { type: MessageType.SHOP_PRODUCT, content: { productId } }
  const creatorId = api.currentUser!.id
  // Turns the message into a failed offer by the viewer. Its product was added above, so sending
  // it again has to reuse `productId`.
  api.db.save("Message", { id, uuid: null, creatorId, state: MessageState.FAILED, ...offer })
  render(<List {...place} />)
  await page.getByRole("button", { name: "Try again" }).click()
  await vi.waitFor(() => expect(api.db.getById("Message", id)?.state).toBe(MessageState.NEW))
  // Asks the service and not the local data, as a second product would be created there.
  expect((await api.http.getProducts({ roomId })).data).toHaveLength(1)
})

test("the list doesn't move during a touch, and scrolls to new messages once the menu is closed", async () => {
  const messages = fill(30)
  render(<List {...place} />)
  await vi.waitFor(() => expect(nameOf(rows().at(-1))).toBe("Message 30"))
  const pressed = rows().at(-1)!
  const { top } = pressed.getBoundingClientRect()
  const change = () => {
    react(messages.at(-1)!)
    fill(2, { name: "New", until: Date.now() + MINUTE })
  }
  // The changes come 50 milliseconds after the finger is down, while the long press is still going
  // on. The reaction changes the pressed row and the new messages would make the list scroll, so
  // the row could slip away under the finger.
  pressed.addEventListener("pointerdown", () => setTimeout(change, 50), { once: true })
  await pressLong(page.getByText(/^Message 30\./))
  await expect.element(page.getByTestId("menu_popup")).toBeVisible()
  // An exact comparison, because the list is expected to stand still as long as the menu is open.
  // The new messages are shown only after it has closed.
  expect(pressed.getBoundingClientRect().top).toBe(top)
  await userEvent.keyboard("{Escape}")
  await vi.waitFor(() => expect(nameOf(rows().at(-1))).toBe("New 2"))
})

test("the view counts are requested after each message that the user sends", async () => {
  const request = vi.spyOn(api, "fetchMessagesViews")
  render(<List {...place} />)
  const until = Date.now() + 2 * MINUTE
  // Each message is saved without its uuid first and gets it in a second step, like one that is
  // shown before the service has answered. The request names the uuid, so it can't be made for
  // this message before the second step.
  for (const { uuid, ...written } of makeMessages({ ...place, creatorId: "ann" }, 2, { until })) {
    api.db.save("Message", written)
    await vi.waitFor(() => expect(rows().at(-1)?.textContent).toContain(written.content.message))
    api.db.save("Message", { id: written.id, uuid })
    await vi.waitFor(
      () => expect(request).toHaveBeenLastCalledWith(expect.objectContaining({ uuid })),
      5000,
    )
  }
})

test("voice messages play one after the other, even outside of the screen", async () => {
  const send = async (seconds: number) => {
    const url = `${mediaDirectory}/${generateId()}.wav`
    await writeFile(url, makeSound(seconds))
    const file = { url, name: "voiceMessage.wav" }
    return api.uploadFile({ file, compressionLevel: CompressionLevel.RAW })
  }
  // The first clip is short enough to end during the test, and the second is long enough to be
  // still playing at its end.
  const clips = [await send(2), await send(60)]
  const messages = fill(1000, { until: Date.now() + 5 * MINUTE })
  const voices = messages.slice(-2).map(({ id }, index) => ({
    id,
    type: MessageType.VOICE,
    content: clips[index],
  }))
  api.db.saveAll("Message", voices)
  const show = (messageUuidToScrollTo?: string) =>
    render(
      <CoverableScreen>
        <List {...place} messageUuidToScrollTo={messageUuidToScrollTo} />
      </CoverableScreen>,
    )
  show()
  const buttons = page.getByRole("button", { name: "Play" })
  const isPlaying = () => buttons.elements().map((button) => button.ariaPressed === "true")
  await vi.waitFor(() => expect(isPlaying()).toEqual([false, false]))
  await buttons.first().click()
  await vi.waitFor(() => expect(isPlaying()).toEqual([true, false]))

  show(messages[200]!.uuid)
  // Without any button, neither voice message is rendered. The pause of 2.5 seconds then outlasts
  // the clip of 2 seconds, so the change to the next clip has to happen without their rows.
  await vi.waitFor(() => expect(buttons.elements()).toHaveLength(0))
  await new Promise((resolve) => setTimeout(resolve, 2500))
  await page.getByTestId("scroll_to_newest").click()
  await vi.waitFor(() => expect(isPlaying()).toEqual([false, true]))

  coverScreen(true)
  // The cover would otherwise remain for the next test.
  onTestFinished(() => coverScreen(false))
  // A time from 0:01 to 0:09 out of 1:00 shows that the second clip goes on playing while the
  // screen is covered.
  await expect.element(page.getByText(/0:0[1-9]\/1:00/)).toBeVisible()
  // Observed only from here on, so that a pause at the change between the clips doesn't count. The
  // removal of the message has to cause this one.
  const pause = vi.spyOn(HTMLMediaElement.prototype, "pause")
  api.db.saveAll("Message", [{ id: messages.at(-1)!.id, state: MessageState.REMOVED }])
  await vi.waitFor(() => expect(pause).toHaveBeenCalled())
})

test("the first press on the comments of a message creates one topic for them", async () => {
  const navigate = vi.spyOn(Navigation, "navigate").mockResolvedValue(undefined)
  const message = { ...place, id: generateId(), content: { message: "What now?" } }
  const { data } = await api.http.createMessage({ ...message, type: "TEXT" })
  await api.syncMessages(place)
  render(<List {...place} />)
  // The second press comes before the topic for the comments can be ready. It must neither create
  // another topic nor open the screen twice.
  await page.getByTestId("comments_button").dblClick()
  await vi.waitFor(() => expect(navigate).toHaveBeenCalledOnce())
  // The topic of the comments is found by the uuid of the message to which they belong, and the
  // screen must have been opened with the id of this very topic.
  const thread = api.getCommentTopic({ ...place, pinnedMessage: data.uuid! })!
  expect(thread.name).toBe("Comments")
  expect(navigate.mock.lastCall).toMatchObject([
    "RoomChatWithMessage",
    { topicId: thread.id, commentId: data.id, messageUuid: data.uuid },
    "Comments",
  ])
})
