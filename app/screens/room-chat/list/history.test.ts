import { expect, test } from "vitest"
import type { Message } from "@/data/protocol"
import { MessageType } from "@/foundation"
import { REACH, sectionAround } from "./section"
import { chooseSeparator, chooseSeparatorOfFound } from "./separators"
import { findFirstUnread, markUnread } from "./unread"
import { FIRST_WINDOW, moveWindow } from "./viewsWindow"

const at = (created: Date, fields: Partial<Message> = {}) =>
  ({
    id: String(created.getTime()),
    created,
    read: true,
    type: MessageType.TEXT,
    creatorId: "ben",
    ...fields,
  }) as Message
const hours = (count: number) => new Date(2024, 5, 10, 12 - count)

/** One message per hour, newest first. */
const makeHistory = (count: number, fields?: (index: number) => Partial<Message>) =>
  Array.from({ length: count }, (_, index) => at(hours(index), fields?.(index)))

test("the list contains the messages around the one being read, even if that is deleted", () => {
  const history = makeHistory(100_000)
  const deleted = at(new Date(hours(5000).getTime() + 1))
  expect(sectionAround(history)).toEqual({ start: 0, end: REACH })
  expect(sectionAround(history, history[7])).toEqual({ start: 0, end: 7 + REACH })
  expect(sectionAround(history, history[5000])).toEqual({ start: 5000 - REACH, end: 5000 + REACH })
  expect(sectionAround(history, deleted)).toEqual({ start: 5000 - REACH, end: 5000 + REACH })
  expect(sectionAround(history, history.at(-1))).toEqual({ start: 99_999 - REACH, end: 100_000 })
  expect(sectionAround([])).toEqual({ start: 0, end: 0 })
})

const notice = MessageType.TOPIC_CREATED
test.each([
  ["none", 0, () => ({}), undefined],
  [
    "only the newest one, which is visible anyway",
    1,
    (index: number) => ({ read: index > 0 }),
    undefined,
  ],
  ["seven", 7, (index: number) => ({ read: index > 6 }), [6, 7]],
  [
    "two and a notice between them",
    2,
    (index: number) => ({ read: index > 2, type: index === 1 ? notice : MessageType.TEXT }),
    [2, 2],
  ],
  ["three, one of them not in this history", 3, (index: number) => ({ read: index > 1 }), [1, 2]],
  ["fifty", 50, (index: number) => ({ read: index > 49 }), [49, 50]],
  ["more than are marked", 51, (index: number) => ({ read: index > 50 }), undefined],
])("unread messages: %s", (_, count, fields, expected) => {
  const history = makeHistory(100, fields)
  // Each change of a message creates a new object.
  const readHistory = history.map((message) => ({ ...message, read: true }) as Message)
  const mark = markUnread(readHistory, findFirstUnread(history, count), "me")
  expect(mark && [history.indexOf(mark.message), mark.count]).toEqual(expected)
})

test("a separator marks the first message of each day, and the first unread message", () => {
  const [noon, early, lastNight, evening] = [0, 11, 13, 16].map((count) => at(hours(count)))
  const history = [noon!, early!, lastNight!, evening!]
  const day = (message?: Message) => ({ day: message!.created.getTime() })
  expect(chooseSeparator(noon!, early)).toBeUndefined()
  expect(chooseSeparator(early!, lastNight)).toEqual(day(early))
  expect(chooseSeparator(evening!)).toEqual(day(evening))
  const unread = { message: early!, count: 2 }
  expect(chooseSeparator(early!, lastNight, unread)).toEqual({ unreadCount: 2 })

  const found = at(hours(0))
  expect(chooseSeparatorOfFound(noon!, lastNight, history)).toBeUndefined()
  expect(chooseSeparatorOfFound(early!, evening, history)).toEqual(day(early))
  expect(chooseSeparatorOfFound(found, evening, history)).toBeUndefined()
  expect(chooseSeparatorOfFound(found, undefined, history)).toEqual(day(found))
})

test.each([
  [30, 100, FIRST_WINDOW],
  [36, 100, { start: 11, size: 50 }],
  [60, 100, { start: 35, size: 50 }],
  [95, 100, { start: 70, size: 29 }],
  [0, 1, FIRST_WINDOW],
])(
  "with message %i of %i in the middle, the views of the messages around it are requested",
  (middle, count, expected) => {
    expect(moveWindow(FIRST_WINDOW, middle, count)).toEqual(expected)
  },
)
