/*
 * Checks with two tables which row a list item gets, and which content is shown for a forwarded
 * message.
 */
import { expect, test } from "vitest"
import { chooseListRow, directionType, listType } from "./chooseListRow"
import { findForwarded, type OlderContent } from "./olderMessage"

const { horizontal, vertical } = directionType

// The first four cases are settled by the kind of list, and for members also the direction, before
// the message type matters. A type without a case of its own, such as TOPIC_NOTIFICATION, ends as
// "joinedOrLeft".
test.each([
  [listType.groupsForwardMessage, horizontal, undefined, "forwardTarget"],
  [listType.members, vertical, undefined, "member"],
  [listType.members, horizontal, undefined, "memberTile"],
  [listType.membersSwipeable, horizontal, undefined, "swipeableMember"],
  [listType.messages, vertical, "VOICE", "message"],
  [listType.messages, vertical, "TOPIC_CREATED", "topicCreated"],
  [listType.messages, vertical, "ROOM_CREATED", undefined],
  [listType.messages, vertical, "TOPIC_NOTIFICATION", "joinedOrLeft"],
] as const)("a list of %s, %s, draws %s as %s", (type, direction, messageType, expected) => {
  expect(chooseListRow(type, direction, messageType)).toBe(expected)
})

const elsewhere = { roomId: "2", topic: "20" }
const first: OlderContent = { message: "first" }
const second: OlderContent = { original: { ...elsewhere, content: first } }
/**
 * Each step wraps the previous one in another original. A message that forwards `third` thus has
 * three originals inside each other, and the innermost holds `first`.
 */
const third: OlderContent = { original: { ...elsewhere, content: second } }

test.each([
  ["not forwarded", first, undefined],
  ["forwarded", { original: { ...elsewhere, content: first } }, first],
  ["forwarded three times", { original: { ...elsewhere, content: third } }, first],
  ["a reply", { original: { ...elsewhere, roomId: "1", content: first } }, undefined],
  ["a reply in the same topic", { original: { roomId: "2", topic: "10" } }, undefined],
])("content of a message: %s", (_, content, expected) => {
  // The message is in room "1" and topic "10". `toBe` compares identity, so the result must hold
  // the very object `first`.
  expect(findForwarded({ content, roomId: "1", topicId: "10" })?.content).toBe(expected)
})
