/*
 * Checks the whole menu for one message and chat at a time. Each row names a case and gives the
 * message, the chat, flags to override and the expected entries as one string, so a missing, extra
 * or misplaced entry fails. The permission functions aren't mocked, which means that a change of
 * rights shows up here too.
 */
import { expect, test } from "vitest"
import {
  DEFAULT_TOPIC_ID,
  MessageState,
  MessageType,
  PaymentRule,
  RoomType,
  TopicType,
} from "@/foundation"
import { describeChat } from "@/testing/chat"
import { ActionType, actions } from "./actions"

/**
 * The viewer is "me" in these chats: a role is given by listing that id, and a message is the
 * viewer's own if its creatorId is "me".
 */
const member = describeChat()
const admin = describeChat({ admins: ["me"] })
/**
 * Belongs in the second argument of describeChat, which describes the topic; the first describes
 * the room.
 */
const locked = { isLocked: true }

/**
 * The base of every message below: sent, free, with text and with comments on. Rows spread it and
 * change just what their case is about. The uuid matters to the row whose topic has "u" as its
 * pinned message.
 */
const theirs = {
  type: MessageType.TEXT,
  state: MessageState.NEW,
  paymentRule: PaymentRule.FREE,
  creatorId: "ben",
  uuid: "u",
  isComment: false,
  commentsEnabled: true,
  content: { message: "Hello" },
}
const mine = { ...theirs, creatorId: "me" }
const paid = { paymentRule: PaymentRule.PAID }
/**
 * Rows that use this also empty the content, which is why Copy is absent from their menus.
 */
const product = { type: MessageType.SHOP_PRODUCT }

// The first column completes the title "the menu of %s message". For example, the message being
// sent has state SENDING, so each condition with isSent fails, even for an admin. Copy stays
// because the text is "Hello", Delete because its right doesn't depend on sending here, and Select
// because it isn't a red envelope.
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
  [
    "one that is being sent,",
    { ...mine, state: MessageState.SENDING },
    admin,
    {},
    "Copy Delete Select",
  ],
  ["a failed one", { ...mine, state: MessageState.FAILED }, member, {}, "Copy Delete Select"],
  [
    "the viewer's own in a locked topic",
    mine,
    describeChat({}, locked),
    {},
    "React Forward Share Copy Select DisableComment",
  ],
  [
    "an admin's own in a locked topic",
    mine,
    describeChat({ admins: ["me"] }, locked),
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
    { isPaidFor: true },
    "React Reply Forward Share Copy Pin Edit Select DisableComment",
  ],
  [
    "the pinned message",
    theirs,
    describeChat({ admins: ["me"] }, { pinnedMessage: "u" }),
    {},
    "React Reply Move Forward Share Copy Unpin Delete Select DisableComment",
  ],
  [
    "one in the view of a whole room",
    theirs,
    describeChat({ admins: ["me"] }, { id: DEFAULT_TOPIC_ID }),
    {},
    "React Reply Move Forward Share Copy Delete Select DisableComment",
  ],
  [
    "a comment",
    { ...theirs, isComment: true },
    describeChat({ admins: ["me"] }, { type: TopicType.Comment }),
    {},
    "React Reply Move Forward Copy Delete Select",
  ],
  [
    "another one in a direct room",
    theirs,
    describeChat({ admins: ["me"], type: RoomType.DIRECT }),
    {},
    "React Reply Move Forward Share Copy Pin Select",
  ],
  [
    "one in a support room",
    theirs,
    describeChat({ type: RoomType.SUPPORT }),
    {},
    "React Reply Forward Share Copy Select",
  ],
  [
    "the creator's, for an assistant",
    { ...theirs, creatorId: "ann" },
    describeChat({ assistants: ["me"], paidLikesOn: true }),
    {},
    "React Reply Move Forward Share Copy Pin Edit Delete Select DisableComment",
  ],
  [
    "one that can be tipped",
    theirs,
    describeChat({ paidLikesOn: true }),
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
    { isForward: true },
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
    { isRedEnvelope: true, isPaidFor: true },
    "React Reply Share DisableComment",
  ],
])("the menu of %s message", (_, message, chat, given, expected) => {
  // The row's flags come last so that they win over the defaults. They are set by hand, as nothing
  // derives them here: the red envelope row has to set isPaidFor as well as isRedEnvelope.
  const situation = {
    isPaidFor: false,
    isRedEnvelope: false,
    isForward: false,
    ...chat,
    message,
    ...given,
  }
  // A numeric enum also maps values back to names, so 0 becomes "React" and a failure reads as
  // words.
  expect(
    actions(situation)
      .map(({ type }) => ActionType[type])
      .join(" "),
  ).toBe(expected)
})
