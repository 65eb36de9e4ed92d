/*
 * Checks the two pure helpers of the selection bar without rendering it. The table pairs selected
 * messages and a chat situation with the names of the allowed actions, and the second test
 * compares a whole copied text.
 */
import { expect, test } from "vitest"
import { MessageType, PaymentRule } from "@/foundation"
import { describeChat } from "@/testing/chat"
import { describeMessages } from "./describeMessages"
import { getSelectionRights } from "./rights"

const mine = {
  creatorId: "me",
  type: MessageType.TEXT,
  paymentRule: PaymentRule.FREE,
  isComment: false,
}
const theirs = { ...mine, creatorId: "ben" }
const member = describeChat()
const admin = describeChat({ admins: ["me"] })

// Expected names stand in the order in which `getSelectionRights` lists its properties, because
// they are joined to one string. With no messages, `every` is true, which leaves `canDelete`.
test.each([
  ["own messages", [mine, mine], member, "canMove canForward canDelete"],
  ["a message of another member among them", [mine, theirs], member, "canForward"],
  [
    "a message of another member, for an admin",
    [theirs, mine],
    admin,
    "canMove canForward canDelete",
  ],
  ["a message that somebody has paid for", [mine], { ...admin, isPaidFor: true }, "canForward"],
  ["a paid post", [{ ...mine, paymentRule: PaymentRule.PAID }], admin, "canMove canDelete"],
  ["a product", [mine, { ...mine, type: MessageType.SHOP_PRODUCT }], member, "canMove canDelete"],
  ["only unsent messages", [], member, "canDelete"],
])("the actions on the selection: %s", (_, messages, situation, expected) => {
  // `isPaidFor` comes first, so that a situation can override it.
  const rights = Object.entries(getSelectionRights({ isPaidFor: false, ...situation, messages }))
  expect(
    rights
      .filter(([, isAllowed]) => isAllowed)
      .map(([name]) => name)
      .join(" "),
  ).toBe(expected)
})

test("messages are copied with author and date, and media is replaced by its name", () => {
  const text = { ...mine, created: new Date(0), senderName: "Ann", text: "Hello" }
  const voice = { ...text, type: MessageType.VOICE, text: "" }
  const copied = [
    text,
    { ...text, type: MessageType.ATTACHMENT, text: "" },
    { ...text, type: MessageType.ATTACHMENT, text: "Look" },
    voice,
    { ...voice, paymentRule: PaymentRule.SUBSCRIPTION },
  ]
  // The last message is a voice message too, but its payment rule is checked first. An attachment
  // with text is copied as that text.
  const bodies = ["Hello", "{{ Photo or Video }}", "Look", "{{ Voice message }}", "{{ Paid Post }}"]
  expect(describeMessages(copied, () => "today")).toBe(
    bodies.map((body) => `Ann [today]:\n${body}`).join("\n\n"),
  )
})
