/*
 * Checks the pure decisions behind the send button, without a screen or a service. A table runs
 * `chooseSendStep` through its outcomes, then `describeText` and `describeEdit` turn plain objects
 * into the values to send. The fixtures `place` and `stored` are shared, so the expected ids 7 and
 * 8 come from there.
 */
import { expect, test } from "vitest"
import type { Message } from "@/data/protocol"
import { DEFAULT_TOPIC_ID, MessageType } from "@/foundation"
import { describeEdit, describeText } from "./describeMessage"
import { chooseSendStep } from "./sendStep"

const anyTopic = { topicId: DEFAULT_TOPIC_ID }
const paused = { topicName: "soup", reason: "paused" } as const

// Length is checked before anything else, so an edit can be too long as well. The first text has
// 10002 characters, but trimming leaves 10000, which still passes.
test.each([
  ["a text of 10000 characters", ` ${"a".repeat(10_000)}\n`, {}, "send"],
  ["a text of 10001 characters", "a".repeat(10_001), {}, "tooLong"],
  ["an edit of 10001 characters", "a".repeat(10_001), { isEditing: true }, "tooLong"],
  ["an edit with all topics in view", "a", { isEditing: true, target: anyTopic }, "edit"],
  ["a text with all topics in view", "a", { target: anyTopic }, "askForTopic"],
  ["a new topic", "a", { target: { ...anyTopic, newTopicName: "soup" } }, "send"],
  ["a paused topic", "a", { target: { topicId: "8", obstacle: paused } }, "refuse"],
])("the send button: %s", (_, text, options, expected) => {
  // A row's `target` replaces this one as a whole, because `options` is spread last.
  const usual = { isEditing: false, target: { topicId: "8" } }
  expect(chooseSendStep({ text, ...usual, ...options })).toBe(expected)
})

const place = { roomId: "7", topicId: "8" }

test("a message is trimmed and contains the ids of the mentioned people", () => {
  // Ann is mentioned twice, and her id is expected twice, in the order of the text.
  const text = "\n ºº1$Annºº, ºº2$Benºº and ºº1$Annºº "
  expect(describeText(place, { text, attachments: [] })).toMatchObject({
    ...place,
    type: "TEXT",
    paymentRule: "FREE",
    mentions: ["1", "2", "1"],
    content: { message: text.trim(), attachments: [] },
  })
  const attachments = [{ url: "/a.png" }]
  expect(describeText(place, { text, attachments }).type).toBe("ATTACHMENT")
})

const stored = (fields: Partial<Message>) =>
  ({
    id: "1",
    uuid: "u",
    ...place,
    type: MessageType.TEXT,
    ...fields,
    // `toEqual` fails on extra keys with a value, so `state`, `_content` and `created` must not
    // reach the edit, while `read` must.
    toJSON: () => ({ id: "1", uuid: "u", state: "EDITED", _content: "{}", created: 1, read: true }),
  }) as unknown as Message

test("an edit keeps the other values of the message, and its topic in the view of all topics", () => {
  const message = stored({ content: { message: "Helo", deepLink: "/1" } })
  const edit = (topicId: string) =>
    describeEdit({ roomId: "7", topicId }, message, { text: "Hello " })
  expect(edit("8")).toEqual({
    id: "1",
    uuid: "u",
    read: true,
    roomId: "7",
    topicId: "8",
    content: { message: "Hello", deepLink: "/1" },
  })
  // Without a topic id, the edit doesn't name the view of all topics as the message's place.
  expect(edit(DEFAULT_TOPIC_ID).topicId).toBeUndefined()
})
