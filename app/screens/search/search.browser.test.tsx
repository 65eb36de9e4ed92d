/*
 * Runs the search screen in a browser against the database of the test session. The Host component
 * plays the parent: it holds the search text and hands its setter to the tests, while AlertHost
 * shows the confirmations. The tests save their own records, set a text and wait for the rendered
 * result. The history is cleared before every test.
 */
import { useState } from "react"
import { flushSync } from "react-dom"
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { api, signInForAll } from "@/data/hooks/testSession"
import { MessageState, nextTask, TopicType, topicState } from "@/foundation"
import { AlertHost } from "@/platform/dialogs"
import { Navigation } from "@/platform/navigation"
import { pressLong } from "@/testing/fingers"
import { render } from "@/testing/render"
import { SearchScreen } from "."

signInForAll()

const [created, modified] = [new Date(2024, 4, 1), new Date(2024, 4, 1)]
const record = { created, modified, creatorId: "ann" }

const saveRoom = (id: string, name: string, values: object = {}) =>
  api.db.save("Room", {
    id,
    name,
    ...record,
    lastActivity: created,
    ...values,
  })
const saveMessage = (id: string, message: string, values: object = {}) =>
  api.db.save("Message", {
    id,
    uuid: `uuid-${id}`,
    ...record,
    roomId: "club",
    topicId: "openings",
    state: MessageState.NEW,
    content: { message },
    ...values,
  })

/**
 * Assigned on each render of Host, so the tests can call it only after beforeEach has rendered.
 */
let search: (text: string) => void

const Host = () => {
  const [text, setText] = useState("")
  search = setText
  return (
    <>
      <SearchScreen searchValue={text} onSetSearchValue={setText} />
      <AlertHost />
    </>
  )
}

beforeEach(() => {
  api.deleteAllSearchHistory()
  render(<Host />)
})
afterEach(() => vi.restoreAllMocks())

const header = (title: string) => page.getByRole("button", { name: title, exact: true })
/**
 * Sections without results aren't rendered, so the number counts the visible lists: 0 is the first
 * one shown.
 */
const rows = (list: number) =>
  page.getByTestId("search_list").nth(list).getByRole("button").elements()
/**
 * The first button is "Clear all", which slice(1) leaves out.
 */
const history = () =>
  page
    .getByTestId("search_history_list")
    .getByRole("button")
    .elements()
    .map((row) => row.textContent)
    .slice(1)

test("rooms, topics, people and messages are found, ten at a time", async () => {
  saveRoom("club", "Gambit club")
  // Its name matches too, yet the expected two groups are the club and its topic, without this
  // direct room.
  saveRoom("direct", "Gambit", { type: "DIRECT" })
  const kind = { type: TopicType.Standard, state: topicState.ACTIVE }
  const topic = { id: "openings", name: "gambits", roomId: "club", ...kind }
  api.db.save("Topic", { ...topic, ...record, lastActivity: created })
  api.db.save("User", { id: "ann", name: "Ann Gambit", recipient: "1", created })
  for (let day = 1; day <= 25; day++) {
    saveMessage(`${day}`, `The GAMBIT of day ${day}`, { created: new Date(2024, 4, day) })
  }
  // Left out as a draft: the expected count stays 25.
  saveMessage("draft", "gambit", { state: MessageState.DRAFT })

  search("gambit")
  await expect.element(header("Messages (25)")).toBeVisible()
  await expect.element(header("Groups and Topics (2)")).toBeVisible()
  // The text begins with the initials of the avatar, "GC" for "Gambit club".
  expect(rows(0).map((row) => row.textContent)).toEqual(["GCGambit club", "GCGambit club #gambits"])
  expect(rows(1).map((row) => row.textContent)).toEqual(["AGAnn Gambit"])

  const more = page.getByRole("button", { name: "Show more" })
  const messages = () => page.getByTestId("list_item").elements()
  expect(messages()).toHaveLength(10)
  expect(messages()[0]!.textContent).toContain("Ann Gambit:\u00A0The GAMBIT of day 25")
  await more.click()
  expect(messages()).toHaveLength(20)
  await more.click()
  expect(messages()).toHaveLength(25)
  await expect.element(more).not.toBeInTheDocument()

  // Prevents a real navigation. Messages are sorted newest first, so index 24 is day 1 with
  // uuid-1.
  const navigate = vi.spyOn(Navigation, "navigate").mockResolvedValue(undefined)
  ;(messages()[24] as HTMLElement).click()
  expect(navigate).toHaveBeenCalledWith("RoomChat", {
    roomId: "club",
    topicId: "openings",
    messageUuid: "uuid-1",
    fullSearchValue: "gambit",
  })

  search("nothing like it")
  await expect.element(page.getByText("No results")).toBeVisible()
})

test("a new text cancels the search for the previous one", async () => {
  saveMessage("old", "Zugzwang")
  const searches = vi.spyOn(api, "searchRooms")
  // flushSync renders each text separately. In one batch, the first would never reach the effect
  // of useSearch.
  flushSync(() => search("zu"))
  flushSync(() => search("zug"))
  await expect.element(header("Messages (1)")).toBeVisible()
  expect(searches.mock.calls).toEqual([[{ searchValue: "zug" }]])
  // Both are in the history, because useSearch stores a text at once and delays just the search
  // itself.
  expect(api.getSearchHistory()[0]?.map(({ content }) => content)).toEqual(["zug", "zu"])

  let isSearching = false
  // Never ends by itself. Leaving the for await loop in useSearch closes the generator, which runs
  // the finally block and so shows that the search was cancelled.
  vi.spyOn(api, "findMessages").mockImplementationOnce(async function* () {
    isSearching = true
    try {
      for (;;) {
        yield []
        await nextTask()
      }
    } finally {
      isSearching = false
    }
  })
  search("endless")
  await expect.poll(() => isSearching).toBe(true)
  search("zugzwang")
  await expect.poll(() => isSearching).toBe(false)
  await expect.element(header("Messages (1)")).toBeVisible()
})

test("the history shows the ten latest searches, which can be repeated and removed", async () => {
  // One more than the screen shows, so "text 1" stays hidden until another entry is removed.
  for (let index = 1; index <= 11; index++) {
    api.db.save("SearchHistory", {
      id: `${index}`,
      content: `text ${index}`,
      date: new Date(2024, 4, index),
    })
  }
  await expect.poll(history).toHaveLength(10)
  expect(history()[0]).toBe("text 11")
  const removeBy = async (press: Promise<void>) => {
    await press
    await page.getByRole("alertdialog").getByRole("button", { name: "Remove" }).click()
  }
  await removeBy(pressLong(page.getByRole("button", { name: "text 5" })))
  await expect.poll(history).toContain("text 1")
  expect(history()).not.toContain("text 5")

  await page.getByRole("button", { name: "text 3" }).click()
  await expect.element(page.getByText("No results")).toBeVisible()
  search("")
  // Searching for it again moved it to the front.
  await expect.poll(() => history()[0]).toBe("text 3")
  await removeBy(page.getByRole("button", { name: "Clear all" }).click())
  await expect.element(page.getByTestId("search_history_list")).not.toBeInTheDocument()
})

test("a long message is shown from the place where something was found", async () => {
  // The nine sentences take 225 letters, so "castled" is at 244 and a plain cut would fall at 236,
  // inside the mention that starts at 230. The expected text has the mention whole.
  saveMessage("long", `${"We moved all the pieces. ".repeat(9)}Then ºº1$Ann Leeºº castled early`)
  search("castled")
  const row = page.getByTestId("list_item")
  await expect.element(row).toHaveTextContent(/…@Ann Lee castled early/)
})
