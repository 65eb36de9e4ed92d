import { expect, test } from "vitest"
import type { Message } from "@/data/protocol"
import { DEFAULT_TOPIC_ID, MessageType } from "@/foundation"
import { describeEdit, describeResend, describeText } from "./describeMessage"
import { chooseSendStep } from "./sendStep"

test.each([
  ["a text of 10000 characters", ` ${"a".repeat(10_000)}\n`, {}, "send"],
  ["a text of 10001 characters", "a".repeat(10_001), {}, "tooLong"],
  ["an edit of 10001 characters", "a".repeat(10_001), { isEditing: true }, "tooLong"],
  ["an edit with all topics in view", "a", { isEditing: true, isTopicRequired: true }, "edit"],
  ["a text with all topics in view", "a", { isTopicRequired: true }, "askForTopic"],
])("the send button: %s", (_, text, options, expected) => {
  const usual = { isEditing: false, isTopicRequired: false }
  expect(chooseSendStep({ text, ...usual, ...options })).toBe(expected)
})

const place = { roomId: "7", topicId: "8" }

test("a message is trimmed and contains the ids of the mentioned people", () => {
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
  expect(edit(DEFAULT_TOPIC_ID).topicId).toBeUndefined()
})

test.each<[string, Partial<Message>, boolean]>([
  ["a text", { content: { message: "#soup" } }, true],
  ["a reply", { content: { original: { id: "2", topicId: "8" } } }, true],
  [
    "a copy of a message from another topic",
    { content: { original: { id: "2", topicId: "9" } } },
    false,
  ],
  ["a voice message", { type: MessageType.VOICE, content: { url: "/v" } }, false],
])("when %s is sent again, a hashtag can choose its topic: %s", (_, fields, expected) => {
  const [message, options] = describeResend(stored(fields))
  expect(message).toMatchObject({ id: "1", ...place, content: fields.content })
  expect(options.maybeCreateTopic).toBe(expected)
})
