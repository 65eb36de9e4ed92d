/*
 * Checks the room rules for hashtags and mentions against chats that `describeChat` builds from a
 * few overridden fields. The viewer is "me".
 */
import { expect, test } from "vitest"
import { RoomSize, RoomType, TopicType } from "@/foundation"
import { describeChat } from "@/testing/chat"
import { getMentionCandidates, isAddTopicRestricted } from "./roomRules"

// The viewer is an admin in the comments case, which shows that comments restrict even admins.
test.each([
  ["a member of a group", {}, {}, false],
  ["a member of a restricted group", { isTopicCreationRestricted: true }, {}, true],
  ["comments", { admins: ["me"] }, { type: TopicType.Comment }, true],
])("hashtags can't create topics: %s", (_, room, topic, expected) => {
  expect(isAddTopicRestricted(describeChat(room, topic))).toBe(expected)
})

const everybody = ["ann", "ben", "me"]

// The order counts too: in a large group, the admins come first and the creator last.
test.each([
  ["a group", {}, everybody],
  ["a large group", { size: RoomSize.LARGE, admins: ["ben"] }, ["ben", "ann"]],
  ["a channel", { type: RoomType.CHANNEL }, []],
  ["a channel with the viewer as admin", { type: RoomType.CHANNEL, admins: ["me"] }, everybody],
])("the people whom a message in %s can mention", (_, room, expected) => {
  expect(getMentionCandidates(describeChat(room))).toEqual(expected)
})
