/*
 * Checks the decisions behind a message row as plain function calls, without drawing anything:
 * which row, status icon, tips button, lock and spoken name a message gets, and whether it counts
 * as forwarded or can be quoted. The tables with named values start from a complete default and
 * override what a case is about, so a case reads as its difference from that default. Apart from
 * the active language, the tests share only constants.
 */
import { expect, test } from "vitest"
import type { Message, Product, Reaction } from "@/data/protocol"
import {
  Localization,
  MessageState,
  MessageType,
  PaymentRule,
  PaymentType,
  RoomType,
} from "@/foundation"
import { canQuote } from "./canQuote"
import { chooseRow } from "./chooseRow"
import { chooseStatus } from "./chooseStatus"
import { chooseTips } from "./chooseTips"
import { isForwarded } from "./isForwarded"
import { nameMessage } from "./nameMessage"
import {
  describeLock,
  describePaidPost,
  describeTextLock,
  isLockDisabled,
  isLocked,
  type Post,
  paymentTypeOf,
} from "./paidPosts"

// The columns after the title are the topic of the message, the reference to its original, the
// type of the original and the result. Only a recorded topic that differs from the message's own
// makes a copy: "7" against "art" is forwarded, while the moved reply has no recorded topic and
// stays a reply.
test.each([
  ["a copy of a message in another topic", "art", { topicId: "7" }, MessageType.TEXT, true],
  ["a copy from a room that the viewer can't open", "art", { topicId: "7" }, undefined, true],
  ["a copy of a product", "art", { topicId: "7" }, MessageType.SHOP_PRODUCT, false],
  ["a reply", "7", {}, MessageType.TEXT, false],
  ["a reply that was moved", "art", {}, MessageType.TEXT, false],
  ["a reply of another client", "7", { topicId: 7 as never }, MessageType.TEXT, false],
])("%s is shown as forwarded: %5$s", (_, topicId, reference, type, expected) => {
  const content = { original: { id: "1", ...reference } }
  const message = { originalId: "1", topicId, type: MessageType.TEXT, content }
  // An original that can't be opened is passed as undefined, and the message's own type, TEXT,
  // decides instead. The numeric id 7 equals the topic "7" because the ids are compared as
  // strings.
  expect(isForwarded(message, type && { type })).toBe(expected)
})

test("each type has its row, and messages deleted from a channel have none", () => {
  const rows: Record<string, string[]> = {}
  for (const type of Object.values(MessageType)) {
    // Each type lands in exactly one list, in the order of the enum, so a new type fails this test
    // until its place is written down here.
    const row = chooseRow({ type, roomType: RoomType.GROUP }) ?? "none"
    rows[row] = [...(rows[row] ?? []), type]
  }
  expect(rows).toEqual({
    userMessage: [
      "TEXT",
      "INVITATION",
      "TOPIC_NOTIFICATION",
      "PAYABLE_CONTENT",
      "ATTACHMENT",
      "VOICE",
      "SHOP_PRODUCT",
      "PRODUCT_CHANGED",
    ],
    member: ["USER_JOINED", "USER_LEFT", "ROOM_CREATED"],
    topicCreated: ["TOPIC_CREATED"],
    topicDeleted: ["TOPIC_DELETED"],
    topicRestored: ["TOPIC_RESTORED"],
    emailVerification: ["EMAIL_VERIFICATION"],
    order: ["BUY_PRODUCT"],
    appointment: ["APPOINTMENT"],
    none: ["TOPIC_CHANGED", "MESSAGE_MOVED", "APPOINTMENT_REMINDER"],
    notice: expect.any(Array),
  })
  // The matcher for `notice` accepts an array of any length. This count catches a type that slips
  // into that list or out of it.
  expect(rows.notice).toHaveLength(23)

  // The same deleted text gets a row in a group and none in a channel, so the state alone doesn't
  // decide.
  const removed = { type: MessageType.TEXT, state: MessageState.REMOVED }
  expect(chooseRow({ ...removed, roomType: RoomType.GROUP })).toBe("userMessage")
  expect(chooseRow({ ...removed, roomType: RoomType.CHANNEL })).toBeUndefined()
})

const picture = { url: "https://a.b/c.png" }
const post = { uuid: "1", paymentRule: "PAID", viewCost: 3, currency: "USD" } as Message

// The long text has 594 characters, and its name keeps 50 of the 99 words and adds an ellipsis.
// Two pictures and a PDF are counted by kind, and reactions of 3 and 1 add up to 4. A locked post
// has no text, so its name consists of the preview, if there is one, and the price.
test.each<[string, Partial<Parameters<typeof nameMessage>[0]>, string]>([
  ["a text", { content: { message: "Hello ºº12$Benºº" } }, "Hello @Ben"],
  ["a long text", { content: { message: "Hello ".repeat(99) } }, `${"Hello ".repeat(50).trim()}…`],
  [
    "pictures and other files with reactions",
    {
      type: "ATTACHMENT",
      content: { message: "Look", attachments: [picture, picture, { url: "https://a.b/c.pdf" }] },
      reactions: [{ count: 3 }, { count: 1 }] as Reaction[],
    },
    "Look, 2 pictures, 1 file, 4 reactions",
  ],
  ["a locked text", { message: post, content: { preview: "A secret" } }, "A secret, $3.00 to view"],
  [
    "a locked picture",
    { type: "ATTACHMENT", message: post, content: { attachments: [] } },
    "$3.00 to view",
  ],
  [
    "a product",
    { type: "SHOP_PRODUCT", product: { name: "Frame", price: 48, currency: "USD" } as Product },
    "Frame, $48.00",
  ],
  [
    "a forwarded voice message that wasn't sent",
    { state: "FAILED", isForward: true, originalMessage: { type: "VOICE" } as Message },
    "Voice message, Not sent.",
  ],
])("name for screen readers: %s", (_, values, expected) => {
  // The case is spread last, so that it can replace the type and the state as well.
  const named = nameMessage(
    { type: "TEXT", state: "NEW", creatorName: "Ann", ...values },
    "1:14 AM",
  )
  expect(named).toBe(`Ann, 1:14 AM: ${expected}`)
})

test("the name of a message that can't be shown says why", () => {
  // The deleted text must not be read aloud, although it is still in the content.
  const deleted = { type: "TEXT", state: "REMOVED", content: { message: "Oops" } } as const
  expect(nameMessage({ ...deleted, creatorName: "Ann" })).toBe("Ann: Message has been deleted")
})

/**
 * The viewer's own message, not seen yet. Whether it is seen takes both a view and the right to
 * see the counter, so cases with `views: 0` test the delivery status alone.
 */
const own = {
  message: { creatorId: "me" },
  viewerId: "me",
  views: 0,
  allowedToSeeViewsCounter: true,
}
const others = { ...own, message: { creatorId: "Ann" } }

// With 3 views, NEW gives the eye instead of the double check. The deleted message passes the
// first check of `chooseStatus` as seen, but then finds no delivery icon for REMOVED.
test.each<[string, Parameters<typeof chooseStatus>[0], string | undefined]>([
  ["sending", { ...own, state: "SENDING" }, "clock-bold"],
  ["waiting for the server", { ...own, state: "PROCESSING" }, "check-bold"],
  ["delivered", { ...own, state: "EDITED" }, "check-double-bold"],
  ["failed, which is shown below the message", { ...own, state: "FAILED" }, undefined],
  ["seen", { ...own, state: "NEW", views: 3 }, "eye-filled"],
  ["seen, then deleted", { ...own, state: "REMOVED", views: 3 }, undefined],
  ["message of another user", { ...others, state: "NEW" }, undefined],
  ["message of another user in a channel", { ...others, state: "NEW", views: 3 }, "eye-filled"],
  [
    "message of another user in a group",
    { ...others, state: "NEW", views: 3, allowedToSeeViewsCounter: false },
    undefined,
  ],
])("status: %s", (_, values, expected) => {
  // Only the name is compared, so a different icon size doesn't fail here.
  expect(chooseStatus(values)?.name).toBe(expected)
})

/**
 * Can be quoted as it stands, so each refusal below comes from the one value that its case
 * replaces.
 */
const quotable = {
  message: { paymentRule: PaymentRule.FREE },
  state: MessageState.NEW,
  isMultiSelectEnabled: false,
  canWriteMessage: true,
}

test.each<[string, Partial<Parameters<typeof canQuote>[0]>, boolean]>([
  ["a free message", {}, true],
  ["a paid post", { message: { paymentRule: PaymentRule.SUBSCRIPTION } }, false],
  ["a failed message", { state: MessageState.FAILED }, false],
  ["a message that is being sent", { state: MessageState.SENDING }, false],
  ["while selecting messages", { isMultiSelectEnabled: true }, false],
  ["without the right to write", { canWriteMessage: false }, false],
])("quote: %s", (_, values, expected) => {
  expect(canQuote({ ...quotable, ...values })).toBe(expected)
})

const paid: Post = { paymentRule: PaymentRule.PAID, viewCost: 3, currency: "USD" }
const forSubscribers: Post = { ...paid, paymentRule: PaymentRule.SUBSCRIPTION }
const free: Post = { ...paid, paymentRule: PaymentRule.FREE }

test("a post is locked while the server withholds its content", () => {
  const received = { ...paid, uuid: "7" }
  expect(isLocked(received, "", { preview: "How I…" })).toBe(true)
  expect(isLocked(received, "Whole", {})).toBe(false)
  // `free` is spread last, so it replaces the payment rule while the uuid stays.
  expect(isLocked({ ...received, ...free }, "", {})).toBe(false)
  expect(isLocked(received, "", { url: "/voice" })).toBe(false)
  // For an attachment message, an empty list means that the files are withheld. One file in the
  // list is enough to unlock the post.
  expect(isLocked(received, "", { attachments: [] }, true)).toBe(true)
  expect(isLocked(received, "", { attachments: [{ url: "/a.png" }] }, true)).toBe(false)
  // The writer has removed the pictures before the post was sent.
  expect(isLocked({ ...paid, uuid: null }, "Whole", { attachments: [] }, true)).toBe(false)

  // Collects the room rules under which the lock of a post can be pressed. A room with PAID sells
  // only paid posts, and one with SUBSCRIPTION opens both kinds. The results follow the order of
  // the enum.
  const openTo = (post: Post) =>
    Object.values(PaymentRule).filter((rule) => !isLockDisabled(post, rule))
  expect([openTo(paid), openTo(forSubscribers)]).toEqual([
    ["PAID", "SUBSCRIPTION"],
    ["SUBSCRIPTION"],
  ])
  expect([paid, forSubscribers].map(paymentTypeOf)).toEqual(["payPerPost", "subscription"])
})

const stranger = { isCreatorOrAdmin: false, isSubscriber: false, isDonated: false }

test.each([
  [
    "en",
    ["$3.00 to view", "Subscribe to view", "Subscribe to view full version"],
    ["This post is: Paid for everyone ($3.00)", "This post is: available to subscribers only"],
    ["You paid $2.50", "You paid for this post"],
  ],
  [
    "de",
    [
      "3,00 $ zum Ansehen",
      "Zum Ansehen abonnieren",
      "Abonnieren, um die vollständige Version zu sehen",
    ],
    [
      "Dieser Beitrag ist: kostenpflichtig für alle (3,00 $)",
      "Dieser Beitrag ist: nur für Abonnenten verfügbar",
    ],
    ["Sie haben 2,50 $ bezahlt", "Sie haben für diesen Beitrag bezahlt"],
  ],
])("paid posts in %s", async (language, locks, forOwner, forBuyer) => {
  // Nothing here switches the language back, so tests that expect English texts belong above this
  // one. The tips tests below compare no translated texts.
  await Localization.activate(language, false)
  const noteFor = (post: Post, reader: object) => {
    const { intro, text } = describePaidPost(post, { ...stranger, ...reader }) ?? {}
    // Prices may contain non-breaking spaces, as in "3,00 $", which would make equal-looking texts
    // differ. A post without a note gives an empty string.
    return [intro, text].filter(Boolean).join(" ").replaceAll("\u00a0", " ")
  }
  expect(
    [describeLock(paid), describeLock(forSubscribers), describeTextLock(forSubscribers)].map(
      (text) => text.replaceAll("\u00a0", " "),
    ),
  ).toEqual(locks)
  expect([paid, forSubscribers].map((post) => noteFor(post, { isCreatorOrAdmin: true }))).toEqual(
    forOwner,
  )
  // Without a known amount, the note still confirms the payment but names no sum.
  expect([
    noteFor(paid, { isDonated: true, donatedAmount: 2.5 }),
    noteFor(paid, { isDonated: true }),
  ]).toEqual(forBuyer)
  // A reader who hasn't paid gets no note, and neither does the owner of a free post.
  expect([noteFor(paid, {}), noteFor(free, { isCreatorOrAdmin: true })]).toEqual(["", ""])
})

const text = {
  message: { type: MessageType.TEXT, paymentRule: PaymentRule.FREE },
  paymentCount: 0,
  paymentAmount: 0,
} as const
/**
 * Payments count only if both numbers are above zero, so this message has some and `text` has
 * none.
 */
const tipped = { ...text, paymentCount: 2, paymentAmount: 12.5 }
const product = { ...tipped, message: { ...text.message, type: MessageType.SHOP_PRODUCT } }

// Only the listed fields are compared. The bought post isn't open for tips, but its 2 payments
// keep the button, which is therefore disabled. For the author the same payments enable it, even
// after `isPaidLike` is gone.
test.each<[string, Parameters<typeof chooseTips>[0], object | undefined]>([
  ["nothing to pay", text, undefined],
  [
    "a message to tip",
    { ...text, isPaidLike: true },
    { type: PaymentType.PaidLike, disabled: false },
  ],
  [
    "the author's own message without tips",
    { ...text, isPaidLike: true, isCreator: true },
    { disabled: true },
  ],
  [
    "the author's own message with tips",
    { ...tipped, isPaidLike: true, isCreator: true, isDonated: true },
    {
      disabled: false,
      isDonated: false,
      paymentStatistic: { paymentCount: 2, paymentAmount: 12.5 },
    },
  ],
  [
    "the author's own message with tips, after the room has switched tips off",
    { ...tipped, isCreator: true },
    { type: PaymentType.PaidLike, disabled: false },
  ],
  [
    "a bought post",
    { ...tipped, message: { ...text.message, paymentRule: PaymentRule.PAID }, isDonated: true },
    { type: PaymentType.PayPerPost, disabled: true },
  ],
  ["a product", product, { type: PaymentType.Product }],
  ["a red envelope", { ...product, isRedEnvelope: true }, { type: PaymentType.RedEnvelope }],
  ["while selecting messages", { ...text, isPaidLike: true, disabled: true }, { disabled: true }],
])("tips: %s", (_, values, expected) => {
  // Passing the second argument makes the result independent of how monetization is configured.
  const tips = chooseTips(values, true)
  if (expected) expect(tips).toMatchObject(expected)
  else expect(tips).toBeUndefined()
  // Without monetization no case has a button, whatever has been paid before.
  expect(chooseTips(values, false)).toBeUndefined()
})
