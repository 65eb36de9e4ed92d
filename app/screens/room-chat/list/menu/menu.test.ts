import { expect, test } from "vitest"
import type { Message } from "@/data/protocol"
import { DEFAULT_TOPIC_ID, MessageState, MessageType, PaymentRule } from "@/foundation"
import { ActionType, actions } from "./actions"
import { flagsOf } from "./flagsOf"

const member = {
  topic: { id: "t", isLocked: false },
  viewerId: "me",
  canManageMessage: false,
  canWriteMessage: true,
  isAssistant: false,
  isDirect: false,
  isPaidLike: false,
  isPinedMessage: false,
  isRoomOwnerMessage: false,
  isSupportGroup: false,
}
const admin = { ...member, canManageMessage: true }
const locked = { topic: { id: "t", isLocked: true } }
const nothingElse = { hasPayment: false, hasRedEnvelope: false }

const theirs = {
  type: MessageType.TEXT,
  state: MessageState.NEW,
  paymentRule: PaymentRule.FREE,
  creatorId: "ben",
  topicId: "t",
  isComment: false,
  commentsEnabled: true,
  content: { message: "Hello" },
}
const mine = { ...theirs, creatorId: "me" }
const paid = { paymentRule: PaymentRule.PAID }
const product = { type: MessageType.SHOP_PRODUCT }
const copyOfOther = { originalMessage: { topicId: "other" } as Message }

test.each([
  ["another member's", theirs, member, {}, "React Reply Forward Share Copy Report Select"],
  [
    "the viewer's own",
    mine,
    member,
    {},
    "React Reply Move Forward Share Copy Edit Delete Select DisableComment",
  ],
  [
    "another member's, for an admin",
    theirs,
    admin,
    {},
    "React Reply Move Forward Share Copy Pin Delete Select DisableComment",
  ],
  ["one on its way", { ...mine, state: MessageState.SENDING }, admin, {}, "Copy Delete Select"],
  ["a failed one", { ...mine, state: MessageState.FAILED }, member, {}, "Copy Delete Select"],
  [
    "the viewer's own in a locked topic",
    mine,
    { ...member, ...locked },
    {},
    "React Forward Share Copy Select DisableComment",
  ],
  [
    "an admin's own in a locked topic",
    mine,
    { ...admin, ...locked },
    {},
    "React Reply Move Forward Share Copy Pin Edit Delete Select DisableComment",
  ],
  [
    "the author's paid post",
    { ...mine, ...paid },
    member,
    {},
    "React Move Share Edit Select DisableComment",
  ],
  [
    "a message that somebody has paid for",
    mine,
    admin,
    { hasPayment: true },
    "React Reply Forward Share Copy Pin Edit Select DisableComment",
  ],
  [
    "the pinned message",
    theirs,
    { ...admin, isPinedMessage: true },
    {},
    "React Reply Move Forward Share Copy Unpin Delete Select DisableComment",
  ],
  [
    "one in the view of a whole room",
    theirs,
    { ...admin, topic: { id: DEFAULT_TOPIC_ID } },
    {},
    "React Reply Move Forward Share Copy Delete Select DisableComment",
  ],
  [
    "a comment",
    { ...theirs, isComment: true },
    admin,
    {},
    "React Reply Move Forward Copy Delete Select",
  ],
  [
    "another one in a direct room",
    theirs,
    { ...admin, isDirect: true },
    {},
    "React Reply Move Forward Share Copy Pin Select",
  ],
  [
    "one in a support room",
    theirs,
    { ...member, isSupportGroup: true },
    {},
    "React Reply Forward Share Copy Select",
  ],
  [
    "the creator's, for an assistant",
    theirs,
    { ...admin, isAssistant: true, isRoomOwnerMessage: true, isPaidLike: true },
    {},
    "React Reply Move Forward Share Copy Pin Edit Delete Select DisableComment",
  ],
  [
    "one that can be tipped",
    theirs,
    { ...member, isPaidLike: true },
    {},
    "React PaidLike Reply Forward Share Copy Report Select",
  ],
  [
    "a voice message with comments off",
    { ...mine, type: MessageType.VOICE, commentsEnabled: false },
    member,
    {},
    "React Reply Move Forward Share Delete Select EnableComment",
  ],
  [
    "a forwarded one",
    mine,
    member,
    copyOfOther,
    "React Reply Move Forward Share Copy Delete Select DisableComment",
  ],
  [
    "a product",
    { ...mine, ...product, content: {} },
    member,
    {},
    "React Reply Move Share Edit Delete Select DisableComment",
  ],
  [
    "a red envelope",
    { ...mine, ...product, content: {} },
    admin,
    { hasRedEnvelope: true },
    "React Reply Share DisableComment",
  ],
])("the menu of %s message", (_, message, context, read, expected) => {
  const flags = flagsOf(message as Message, context, { ...nothingElse, ...read })
  expect(
    actions(flags)
      .map(({ type }) => ActionType[type])
      .join(" "),
  ).toBe(expected)
})
