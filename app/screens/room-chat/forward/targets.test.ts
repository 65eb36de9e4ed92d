/*
 * Checks which topics are offered as targets, by running `findCandidates` and then `searchTargets`
 * on one shared set of rooms and topics. The first table covers forwarding, the second moving
 * within a single room. Expected results are topic ids joined by spaces, so the order of rooms and
 * topics is checked too.
 */
import { expect, test } from "vitest"
import { RoomType, TopicType } from "@/foundation"
import { describeChat } from "@/testing/chat"
import { findCandidates, searchTargets } from "./targets"

const room = (id: string, values: object = {}) => describeChat({ id, name: id, ...values }).room
/**
 * The id is made of room and name, so that expected strings such as "Mine/Art" can be read
 * directly.
 */
const topic = (roomId: string, name: string, values: object = {}) => ({
  id: `${roomId}/${name}`,
  roomId,
  name,
  type: TopicType.Standard as TopicType,
  isLocked: false,
  ...values,
})

const rooms = [
  room("Art"),
  room("Mine", { admins: ["me"] }),
  room("News", { type: RoomType.CHANNEL }),
  room("Own news", { type: RoomType.CHANNEL, creatorId: "me" }),
  room("Empty"),
  room("Closed", { banned: ["me"] }),
]
/**
 * "Locked" exists in two rooms: only the one in "Mine", where the viewer is an admin, is expected
 * among the targets.
 */
const topics = [
  topic("Art", "Source"),
  topic("Art", "Oil (new)"),
  topic("Art", "Locked", { isLocked: true }),
  topic("Art", "Comments", { type: TopicType.Comment }),
  topic("Mine", "Locked", { isLocked: true }),
  topic("Mine", "Art"),
  topic("News", "General"),
  topic("Own news", "General"),
  topic("Closed", "General"),
]

// "ART" matches the room "Art" and, in "Mine", just the topic of that name. "Art/Locked" is
// selected in the last case but stays hidden, because a selection can't bring back what
// `findCandidates` has left out.
test.each([
  ["no search text", "", "Art/Oil (new) Mine/Locked Mine/Art Own news/General"],
  ["the name of a room shows all its topics", "ART", "Art/Oil (new) Mine/Art"],
  ["special characters are searched literally", "(N", "Art/Oil (new)"],
  ["no match", "zebra", ""],
  ["selected topics stay", "zebra", "Mine/Art", ["Mine/Art", "Art/Locked"]],
])("forward: %s", (_, searchValue, expected, selectedIds: string[] = []) => {
  const scope = { rooms, topics, viewerId: "me", sourceTopicId: "Art/Source" }
  const selection = selectedIds.map((id) => ({ id }))
  const found = searchTargets(findCandidates(scope), { searchValue, selection })
  expect(found.flatMap((target) => target.topics.map(({ id }) => id)).join(" ")).toBe(expected)
})

test.each([
  ["", "Art/Source Art/Oil (new)"],
  ["oil", "Art/Oil (new)"],
  ["art", ""],
])(
  "moving messages: the room is always shown, here with the search text %j",
  (searchValue, expected) => {
    const scope = { rooms: rooms.slice(0, 1), topics, viewerId: "me", isMoveToTopic: true }
    // A selection has no effect when moving, or "oil" would also find "Art/Source".
    const selection = [{ id: "Art/Source" }]
    const [target] = searchTargets(findCandidates(scope), {
      searchValue,
      selection,
      isMoveToTopic: true,
    })
    expect(target?.room.id).toBe("Art")
    expect(target?.topics.map(({ id }) => id).join(" ")).toBe(expected)
  },
)
