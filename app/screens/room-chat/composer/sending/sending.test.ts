import { expect, test } from "vitest"
import type { Message } from "@/data/protocol"
import { DEFAULT_TOPIC_ID, MessageType } from "@/foundation"
import { describeEdit, describeResend, describeText } from "./describeMessage"
import { chooseSendStep } from "./sendStep"

test.each([
  ["a text of 10000 characters", ` ${"a".repeat(10_000)}\n`, {}, "send"],
  ["one more", "a".repeat(10_001), {}, "tooLong"],
  ["one more, edited", "a".repeat(10_001), { isEditing: true }, "tooLong"],
  ["an edit with all topics in view", "a", { isEditing: true, isTopicRequired: true }, "edit"],
  ["a text with all topics in view", "a", { isTopicRequired: true }, "askForTopic"],
])("%s", (_, text, options, expected) => {
  const usual = { isEditing: false, isTopicRequired: false }
  expect(chooseSendStep({ text, ...usual, ...options })).toBe(expected)
})

const place = { roomId: "7", topicId: "8" }

test("a message is sent without the blanks around it, and names whom it mentions", () => {
  const text = "\n ºº1$Annºº, ºº2$Benºº and ºº1$Annºº "
  expect(describeText(place, { text, attachments: [] })).toMatchObject({
    ...place,
    type: "ATTACHMENT",
    paymentRule: "FREE",
    mentions: ["1", "2", "1"],
    content: { message: text.trim(), attachments: [] },
  })
})

const stored = (fields: Partial<Message>) =>
  ({
    id: "1",
    uuid: "u",
    ...place,
    type: MessageType.TEXT,
    ...fields,
    toJSON: () => ({ id: "1", uuid: "u", state: "EDITED", _content: "{}", created: 1, read: true }),
  }) as unknown as Message

test("an edit keeps the rest of the message, and its topic where all topics are in view", () => {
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
  expect(edit(DEFAULT_TOPIC_ID).topicId).toBeUndefined()
})

test.each<[string, Partial<Message>, boolean]>([
  ["a text", { content: { message: "#soup" } }, true],
  ["an answer", { content: { original: { id: "2", topicId: "8" } } }, true],
  ["a copy of a message elsewhere", { content: { original: { id: "2", topicId: "9" } } }, false],
  ["a voice message", { type: MessageType.VOICE, content: { url: "/v" } }, false],
])("%s that is sent again may choose its topic by a hashtag: %s", (_, fields, expected) => {
  const [message, options] = describeResend(stored(fields))
  expect(message).toMatchObject({ id: "1", ...place, content: fields.content })
  expect(options.maybeCreateTopic).toBe(expected)
})
