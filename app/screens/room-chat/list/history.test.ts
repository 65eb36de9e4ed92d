/*
 * Checks the calculations behind the list without rendering it: which messages and rows to render,
 * how the list moves after an event, where separators and the unread mark belong, and for which
 * messages views are requested. The histories are plain arrays with the newest message first, so a
 * higher index means an older message. Rows are given from top to bottom instead, with the older
 * ones above.
 */
import { expect, test } from "vitest"
import type { Message } from "@/data/protocol"
import { MessageType } from "@/foundation"
import { chooseMotion, chooseRows, countSkipped, locate, type Motion } from "./section"
import { chooseSeparator } from "./separators"
import { findFirstUnread, markUnread, moveMark } from "./unread"
import { FIRST_WINDOW, moveWindow } from "./viewsWindow"

/**
 * The time of creation also serves as the id, so two messages of the same time would count as the
 * same one.
 */
const at = (created: Date, fields: Partial<Message> = {}) =>
  ({
    id: String(created.getTime()),
    created,
    read: true,
    type: MessageType.TEXT,
    creatorId: "ben",
    ...fields,
  }) as Message
/**
 * Counts back from noon. `Date` carries negative hours over to the day before, so `hours(13)` is
 * 23:00 on the previous day.
 */
const hours = (count: number) => new Date(2024, 5, 10, 12 - count)

/** One message per hour, newest first. */
const makeHistory = (count: number, fields?: (index: number) => Partial<Message>) =>
  Array.from({ length: count }, (_, index) => at(hours(index), fields?.(index)))

test("the list renders the messages around the one being read, even if that is deleted", () => {
  const history = makeHistory(100_000)
  // One millisecond newer than message 5000 and not part of the history. Its place is therefore
  // found by time, and is that of message 5000.
  const deleted = at(new Date(hours(5000).getTime() + 1))
  const around = (anchor?: Message) => locate(history, { anchor, newer: 10, older: 20 })
  expect(around()).toEqual({ start: 0, end: 21 })
  expect(around(history[7])).toEqual({ start: 0, end: 28 })
  // 10 newer messages, the anchor itself and 20 older ones: 5000 - 10 = 4990, and 5000 + 20 + 1 =
  // 5021, which is excluded. The other cases are cut off at the ends of the history.
  expect(around(history[5000])).toEqual({ start: 4990, end: 5021 })
  expect(around(deleted)).toEqual({ start: 4990, end: 5021 })
  expect(around(history.at(-1))).toEqual({ start: 99_989, end: 100_000 })
  expect(locate([], { newer: 10, older: 20 })).toEqual({ start: 0, end: 0 })
})

/** Rows with a height of 100 points. */
const makeRows = (count: number, top: number) =>
  Array.from({ length: count }, (_, index) => ({
    top: top + index * 100,
    bottom: top + (index + 1) * 100,
  }))
const both = { hasOlder: true, hasNewer: true, isGoingDown: false }
// The results are indexes into the given rows. With 30 rows, -4 to 29 keeps all of them and adds
// four older ones above; with 40 rows, 2 to 43 drops two above and adds four newer ones below.
// Undefined means that the rows can stay as they are.
test.each([
  ["enough", makeRows(40, -2500), both, undefined],
  ["few above", makeRows(30, -1000), both, { first: -4, last: 29 }],
  ["few above the oldest one", makeRows(30, -1000), { ...both, hasOlder: false }, undefined],
  [
    "few below while scrolling down",
    makeRows(40, -2500),
    { ...both, isGoingDown: true },
    { first: 2, last: 43 },
  ],
  ["a blank half of the screen", makeRows(30, 500), both, { first: -5, last: 26 }],
  ["many below", makeRows(80, -1000), both, { first: -4, last: 41 }],
])("rows around the screen: %s", (_, rows, place, expected) => {
  expect(chooseRows(rows, 800, place)).toEqual(expected)
})

// The numbers fit a distance from the middle of the screen, at 400, to the nearest row: (5400 -
// 400) / 100 = 50 rows are missing above. In the last case the rows end at -4600, also 5000 points
// away, but on the other side. A row that is still visible at 700 gives 0.
test("after a jump past all rows, the list estimates which messages belong there", () => {
  expect(countSkipped(makeRows(10, 700), 800)).toBe(0)
  expect(countSkipped(makeRows(10, 5400), 800)).toBe(50)
  expect(countSkipped(makeRows(10, -5600), 800)).toBe(-50)
})

/**
 * With a message, these motions outlast changes and scrolling in the cases below, until "arrived"
 * turns them into "following" at the end or "staying" elsewhere. Gliding without a message already
 * ends when a change finds the list at its end, or when it is scrolled up.
 */
const [opening, gliding] = (["opening", "gliding"] as const).map(
  (name): Motion => ({ name, message: at(hours(0)) }),
) as [Motion, Motion]
const [staying, following]: [Motion, Motion] = [{ name: "staying" }, { name: "following" }]
test.each([
  [staying, "changed", "inside", staying],
  [staying, "changed", "at the end", following],
  [following, "changed", "inside", following],
  [following, "scrolledUp", "inside", staying],
  [following, "scrolledUp", "at the end", following],
  [opening, "changed", "at the end", opening],
  [opening, "scrolledUp", "inside", opening],
  [opening, "arrived", "inside", staying],
  [opening, "arrived", "at the end", following],
  [gliding, "scrolledUp", "at the end", gliding],
  [gliding, "arrived", "inside", staying],
  [gliding, "arrived", "at the end", following],
  [{ name: "gliding" }, "changed", "inside", { name: "gliding" }],
  [{ name: "gliding" }, "changed", "at the end", following],
  [{ name: "gliding" }, "scrolledUp", "inside", staying],
] as const)("$0.name, $1 $2: $3.name", (motion, event, place, expected) => {
  expect(chooseMotion(motion, event, place === "at the end")).toEqual(expected)
})

const notice = MessageType.TOPIC_CREATED
// The expected pair is the index of the first unread message and the number to show. The number
// can be lower than the index suggests, because a notice isn't counted, and lower than the given
// count if the history lacks a message.
test.each([
  ["none", 0, () => ({}), undefined],
  [
    "only the newest one, which is visible anyway",
    1,
    (index: number) => ({ read: index > 0 }),
    undefined,
  ],
  [
    "only one, below which the viewer forwards a message",
    1,
    (index: number) => ({ read: index !== 1, creatorId: index ? "ben" : "me" }),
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
  // The first unread message is looked up before the messages are read, as `readHistory` no longer
  // tells. `indexOf` compares objects, so the mark must hold the message from `history` and not
  // its copy.
  const mark = markUnread(readHistory, findFirstUnread(history, count), "me")
  expect(mark && [history.indexOf(mark.message), mark.count]).toEqual(expected)
})

const [newer, older] = [at(hours(0)), at(hours(1))]
const seen = { isFollowing: true, isLive: true }
const away = { isFollowing: true, isLive: false }
const scrolledUp = { isFollowing: false, isLive: true }
// The columns are the known mark, the oldest missed message, the viewer's situation and the new
// mark. In the background a newly missed message replaces the known mark; above the end, the older
// of the two wins.
test.each([
  ["several arrive at once while the viewer watches", undefined, older, seen, undefined],
  ["the viewer answers the only new one", newer, undefined, seen, undefined],
  ["while the app is in the background", undefined, newer, away, newer],
  ["while it is in the background again", older, newer, away, newer],
  ["below the visible ones", older, newer, scrolledUp, older],
  ["newest first", newer, older, scrolledUp, older],
])(
  "where the unread messages begin if new ones arrive: %s",
  (_, known, missed, place, expected) => {
    expect(moveMark(known, missed, place)).toBe(expected)
  },
)

test("a separator marks the first message of each day, and the first unread message", () => {
  // These are 12:00 and 1:00 of one day, and 23:00 and 20:00 of the day before. The last one has
  // no older message and so begins a day by itself.
  const [noon, early, lastNight, evening] = [0, 11, 13, 16].map((count) => at(hours(count)))
  const day = (message?: Message) => ({ day: message!.created.getTime() })
  expect(chooseSeparator(noon!, early)).toEqual({})
  expect(chooseSeparator(early!, lastNight)).toEqual(day(early))
  expect(chooseSeparator(evening!)).toEqual(day(evening))
  const unread = { message: early!, count: 2 }
  expect(chooseSeparator(early!, lastNight, unread)).toEqual({
    ...day(early),
    unreadCount: 2,
  })
})

// A moved window starts 25 messages before the middle one: 36 - 25 = 11. For message 95 it starts
// at 70 and has only 29 messages, because 70 + 29 is the last index, 99. Message 30 doesn't move
// the first window yet.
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
