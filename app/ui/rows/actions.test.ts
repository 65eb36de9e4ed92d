/*
 * Checks which actions rooms, topics and users offer. Each list is turned into a string such as
 * "NOTIFICATION volume-off-filled (on)", so one comparison covers the keys, icons, order and
 * active states.
 */
import { expect, test } from "vitest"
import { roomActions } from "./rooms/roomActions"
import { topicActions } from "./topics/topicActions"
import { userActions } from "./users/userActions"

// `muted` has opposite icons for rooms and topics: a muted room shows volume-off, but a topic
// shows volume-off without it and volume-on with it.
test.each([
  ["a room", roomActions({}), "INFO info-filled, NOTIFICATION volume-on-filled"],
  [
    "a muted support group",
    roomActions({ muted: true, isSupportGroup: true }),
    "NOTIFICATION volume-off-filled (on)",
  ],

  ["a topic", topicActions({}), "NOTIFICATION volume-off-filled, UNFOLLOW eye-crossed"],
  [
    "an unfollowed topic",
    topicActions({ muted: true, unfollowed: true }),
    "NOTIFICATION volume-on-filled (on), FOLLOW eye-filled",
  ],
  [
    "a locked topic, for an administrator",
    topicActions({ canLock: true, isLocked: true }),
    "NOTIFICATION volume-off-filled, LOCK free-posting (on), UNFOLLOW eye-crossed",
  ],
  ["a deleted topic", topicActions({ state: "DELETED", canLock: true }), ""],

  [
    "a user",
    userActions({}),
    "INFO info-filled, NOTIFICATION volume-on-filled, MESSAGE chat-filled",
  ],
  ["the viewer", userActions({ isViewer: true }), "INFO info-filled"],
])("actions for %s", (_, actions, expected) => {
  const described = actions.map(({ key, icon, active }) => {
    const { name } = icon as { name: string }
    return `${key} ${name}${active ? " (on)" : ""}`
  })
  // A list without actions gives an empty string, as for the deleted topic.
  expect(described.join(", ")).toBe(expected)
})
