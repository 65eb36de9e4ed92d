/*
 * Checks with tables of cases how far the mark of a history may advance and which access a set of
 * roles gives. Both functions are called directly, with the current time passed in, so no database
 * or service is needed.
 */
import { expect, test } from "vitest"
import { accessOf } from "./accessOf"
import { limitMark } from "./marks"

const at = (second: number) => new Date(second * 1000)

test.each([
  ["the newest change", 30, at(10), at(30)],
  ["the old mark if there is nothing new", 0, at(10), at(10)],
  ["now if the newest change is in the future", 99, at(10), at(60)],
])("a history is complete until %s", (_, change, known, expected) => {
  // With `change` 99, the larger of 99 s and the known 10 s is cut to the current 60 s.
  expect(limitMark(change * 1000, known, 60_000)).toEqual(expected)
})

test.each([
  ["has nothing to do with other people's roles", {}, "member"],
  ["of the creator", { creatorId: "2" }, "team"],
  ["of an administrator who also subscribes", { admins: ["1", "2"], subscribers: ["2"] }, "team"],
  ["of an assistant", { assistants: ["2"] }, "team"],
  ["of a subscriber", { subscribers: ["2"] }, "subscriber"],
  ["of a banned subscriber", { subscribers: ["2"], banned: ["2"] }, "none"],
  ["of a visitor", { isPeeked: true }, "guest"],
])("the access %s", (_, roles, expected) => {
  // The roles of a case are spread last and replace these defaults. The viewer is "2".
  const nobody = { subscribers: ["3"], assistants: [], banned: [], isPeeked: false }
  expect(accessOf({ creatorId: "1", admins: ["1"], ...nobody, ...roles }, "2")).toBe(expected)
})
