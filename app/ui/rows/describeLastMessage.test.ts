/*
 * Checks the preview line for single messages, then goes through all message types to find those
 * without a preview. The rows cover missing names and contents, removed messages, and a type that
 * the client doesn't know.
 */
import { expect, test } from "vitest"
import { MessageType } from "@/foundation"
import { describeLastMessage, type LastMessageValues } from "./describeLastMessage"

// The expected preview comes first and is also the test's title. The removed rows show that the
// type counts before the state: an attachment keeps its preview, while a text is replaced by the
// notice about its deletion.
test.each<[string, LastMessageValues]>([
  ["Ann: Hello", { type: "TEXT", creatorName: "Ann", content: { message: "Hello" } }],
  ["Hello", { type: "TEXT", content: { message: "Hello" } }],
  ["Ann", { type: "TEXT", creatorName: "Ann" }],
  ["No messages yet", { type: "TEXT", content: { message: "" } }],
  ["No messages yet", {}],
  ["No messages yet", { type: "ROOM_CREATED", creatorName: "Ann", content: { message: "Hello" } }],
  ["Ann: sent an attachment", { type: "ATTACHMENT", creatorName: "Ann", state: "REMOVED" }],
  [": sent an attachment", { type: "ATTACHMENT" }],
  ["Ann: sent voice message", { type: "VOICE", creatorName: "Ann" }],
  [
    "Ann: created topic News",
    { type: "TOPIC_CREATED", creatorName: "Ann", content: { name: "News" } },
  ],
  ["Ann: created topic ", { type: "TOPIC_CREATED", creatorName: "Ann" }],
  ["Ann has joined", { type: "USER_JOINED", creatorName: "Ann" }],
  ["Ann left", { type: "USER_LEFT", creatorName: "Ann" }],
  ["Ann posted a new product", { type: "SHOP_PRODUCT", creatorName: "Ann" }],
  ["Ann sent an appointment", { type: "APPOINTMENT", creatorName: "Ann" }],
  ["Sent an appointment", { type: "APPOINTMENT_REMINDER", creatorName: "Ann" }],
  [
    "Bob has opened your Red packet",
    { type: "SOMEONE_OPEN_RED_ENVELOPE", content: { openerName: "Bob" } },
  ],
  [
    "Bob reacted 👍 to your post in Chess",
    {
      type: "REACTION_NOTIFICATION",
      content: { senderName: "Bob", emoji: "👍", roomName: "Chess" },
    },
  ],
  [
    "Ann: Message has been deleted",
    { type: "TEXT", creatorName: "Ann", state: "REMOVED", content: { message: "Hello" } },
  ],
  [
    "Subscription",
    { type: "SUBSCRIPTION_CANCELED", state: "REMOVED", content: { message: "Hello" } },
  ],
  ["No messages yet", { type: "OF_A_NEWER_SERVICE" as MessageType, creatorName: "Ann" }],
  ["Product receipt", { type: "PRODUCT_RECEIPT" }],
])("%s", (expected, message) => {
  expect(describeLastMessage(message)).toBe(expected)
})

test('only messages without a preview text show "No messages yet"', () => {
  // The name is given so that a text message isn't silent: without content, its preview is "Ann".
  const silent = Object.values(MessageType).filter(
    (type) => describeLastMessage({ type, creatorName: "Ann" }) === "No messages yet",
  )
  // The order is that of the values in `MessageType`. A new type without a preview fails here
  // until it is added to the list, so it can't go unnoticed.
  expect(silent).toEqual([
    "INVITATION",
    "ROOM_CREATED",
    "TOPIC_CHANGED",
    "TOPIC_DELETED",
    "TOPIC_RESTORED",
    "TOPIC_NOTIFICATION",
    "PAYABLE_CONTENT",
    "MESSAGE_MOVED",
    "PRODUCT_CHANGED",
  ])
})
