/*
 * Checks with fixed times how `takeApart` splits a received room into the stored room and its
 * topics, and when `isOvertaken` keeps a stored last message instead of the received one.
 */
import { expect, test } from "vitest"
import { RoomType } from "@/foundation"
import { isOvertaken } from "./currentRooms"
import { takeApart } from "./storeRooms"
import type { SyncedRoom } from "./types"

/**
 * A day after `created`, so the expected `lastActivity` shows whether the message's own time or
 * this fallback was used.
 */
const now = "2020-01-02T00:00:00.000Z"
const created = "2020-01-01T00:00:00.000Z"
const lastMessage = { id: "m", roomId: "1", topicId: "7", created }
const topic = { id: "7", name: "spices" }

test.each([
  ["without changes", { id: "1" }, { id: "1" }, []],
  [
    "with a new message",
    { id: "1", lastMessage },
    { id: "1" },
    [{ id: "7", lastActivity: created }],
  ],
  [
    "with a message of unknown time",
    { id: "1", lastMessage: { ...lastMessage, created: undefined } },
    { id: "1" },
    [{ id: "7", lastActivity: now }],
  ],
  [
    "with all fields",
    { id: "1", topics: [topic, { id: "8" }], lastMessage },
    { id: "1", topics: ["7", "8"] },
    [{ ...topic, lastActivity: created }, { id: "8" }],
  ],
  [
    "that is named after the other user",
    { id: "1", type: RoomType.DIRECT, name: null, image: null },
    { id: "1", type: RoomType.DIRECT },
    [],
  ],
  [
    "whose other user has no account yet",
    { id: "1", type: RoomType.DIRECT, name: "Ben", members: ["1"] },
    { id: "1", type: RoomType.DIRECT, name: "Ben", members: ["1"] },
    [],
  ],
  [
    "that is named in the language of the interface",
    { id: "1", type: RoomType.SUPPORT, name: "Support" },
    { id: "1", type: RoomType.SUPPORT, name: "Support team" },
    [],
  ],
])("a room %s", (_, received, room, topics) => {
  expect(takeApart(received as SyncedRoom, now)).toMatchObject({ room, topics })
  // `toMatchObject` ignores additional keys, so only this line notices a `name` or `image` that
  // was not removed, or a `topics` list that was added for a lone new message. The order of the
  // keys counts too.
  expect(Object.keys(takeApart(received as SyncedRoom, now).room)).toEqual(Object.keys(room))
})

test.each([
  ["a message that arrived during the request", "new", now, true],
  ["a message that was known before", "old", now, false],
  ["an older message", "new", created, false],
])("%s stays the last message: %s", (_, id, time, expected) => {
  // Noon lies between `created` and `now`. The stored message wins only if it is later than this
  // and its id differs from "old", the one known before the request.
  const received = { created: "2020-01-01T12:00:00.000Z" }
  expect(isOvertaken(received, { id, created: new Date(time) }, "old")).toBe(expected)
})
