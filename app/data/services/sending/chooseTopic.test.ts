/*
 * Runs `chooseTopic` on a text and a chat against one shared topic list and compares the whole
 * choice, so an unexpected new topic name or obstacle fails too.
 */
import { expect, test } from "vitest"
import type { Topic } from "@/data/protocol"
import { DEFAULT_TOPIC_ID, TopicType, topicState } from "@/foundation"
import { describeChat } from "@/testing/chat"
import { chooseTopic } from "./chooseTopic"

/**
 * The id equals the name, so an expected `topicId` shows which topic was matched.
 */
const describeTopic = (name: string, fields: Partial<Topic> = {}) =>
  ({ id: name, name, type: TopicType.Standard, state: topicState.ACTIVE, ...fields }) as Topic

const topics = [
  describeTopic("art"),
  describeTopic("old", { state: topicState.DELETED }),
  describeTopic("left", { unfollowed: true }),
  describeTopic("locked", { isLocked: true }),
  describeTopic("Comments", { type: TopicType.Comment }),
]

const group = describeChat()
const restricted = describeChat({ isTopicCreationRestricted: true })
const thread = describeChat({}, { type: TopicType.Comment })
const wholeRoom = describeChat({}, { id: DEFAULT_TOPIC_ID })

// Deleted and comment topics are filtered out before matching, so #old yields a new name. In the
// restricted chat, "#new #art" skips the unknown #new and goes on to art.
test.each([
  ["no hashtag", group, { topicId: "topic" }],
  ["Nothing about #Art.", group, { topicId: "art" }],
  ["Nothing about #old", group, { topicId: "topic", newTopicName: "old" }],
  ["See the #comments below", group, { topicId: "topic", newTopicName: "comments" }],
  ["#left", group, { topicId: "left", obstacle: { topicName: "left", reason: "unfollowed" } }],
  ["#Locked", group, { topicId: "locked", obstacle: { topicName: "locked", reason: "paused" } }],
  ["#new #art", restricted, { topicId: "art" }],
  ["#new", restricted, { topicId: "topic" }],
  ["#art", thread, { topicId: "topic" }],
  ["#new", wholeRoom, { topicId: DEFAULT_TOPIC_ID, newTopicName: "new" }],
  ["#shop", wholeRoom, { topicId: DEFAULT_TOPIC_ID }],
])("%s", (text, chat, expected) => {
  // `toEqual` ignores undefined properties, so the `obstacle: undefined` returned for art matches
  // an expectation without that key.
  expect(chooseTopic(text, chat, topics)).toEqual(expected)
})
