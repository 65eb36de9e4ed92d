import { expect, test } from "vitest"
import { RoomSize, RoomType, TopicType } from "@/foundation"
import { getMentionCandidates, isAddTopicRestricted, isRoomAdmin } from "./roomRules"

const room = {
  type: RoomType.GROUP as RoomType,
  size: RoomSize.SMALL as RoomSize,
  admins: ["admin"],
  creatorId: "creator",
  members: ["admin", "creator", "member"],
  isTopicCreationRestricted: true,
}

test.each([
  ["creator", true, false],
  ["admin", true, false],
  ["member", false, true],
])("the %s of a room with restricted topics", (id, isAdmin, isRestricted) => {
  expect(isRoomAdmin(room, { id })).toBe(isAdmin)
  expect(isAddTopicRestricted(room, { id: "1" }, { id })).toBe(isRestricted)
  expect(isAddTopicRestricted(room, { id: "1", type: TopicType.Comment }, { id })).toBe(true)
})

test.each([
  ["a group", {}, false, room.members],
  ["a large group", { size: RoomSize.LARGE }, false, ["admin", "creator"]],
  ["a channel", { type: RoomType.CHANNEL }, false, []],
  ["a channel of one's own", { type: RoomType.CHANNEL }, true, room.members],
])("whom a message in %s can mention", (_, fields, isAdmin, expected) => {
  expect(getMentionCandidates({ ...room, ...fields }, isAdmin)).toEqual(expected)
})
