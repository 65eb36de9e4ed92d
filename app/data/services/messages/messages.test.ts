/*
 * Checks single decisions about messages with plain objects, without a session, a database or the
 * service: which version of a message wins, what changes a count, what a search may find, when the
 * feed is old and what a notification says. The cases stand in tables whose rows give the input
 * first and the expected result after it. A new rule is best added as a row, since the test bodies
 * only pass the values on.
 */
import { describe, expect, test } from "vitest"
import type { Message } from "@/data/protocol"
import { MessageState, MessageType, PaymentRule } from "@/foundation"
import { describeAttachment } from "../attachments/describeAttachment"
import { concernedMember, isAnnounced } from "./announceMessage"
import { describeMessageNotification } from "./describeMessageNotification"
import { isFeedStale } from "./feed"
import { showing } from "./filters"
import { isCounted, membersAfter } from "./receiveMessage"
import { newest } from "./storeReceived"
import type { ReceivedMessage } from "./types"

const { NEW, EDITED, REMOVED, MOVED, SENDING, PROCESSING } = MessageState

describe("received messages can be older than the stored ones", () => {
  // Takes one digit, 0 to 9, as the zero before it is fixed.
  const at = (minute: number) => `2024-05-01T10:0${minute}:00.000Z`
  // Stored versions date from minute 5 unless stated otherwise, so `at(4)` in a row is older and
  // `at(6)` newer.
  const stored = (values: Partial<Message>) =>
    ({ uuid: "u", state: NEW, read: false, modified: new Date(at(5)), ...values }) as Message
  // A message that was corrected to "seven" while it was being sent. It has no uuid yet, and
  // `untold` marks that the service hasn't got the correction.
  const corrected = stored({
    uuid: null,
    state: SENDING,
    untold: "change",
    mentions: [],
    content: { message: "seven" },
  })

  // Undefined as the expected result means that the received version is ignored. For example,
  // `at(4)` loses against an edit from minute 5, while the viewer's own message without a uuid
  // accepts even `at(1)`, as the two clocks may differ. A correction keeps "seven" and goes back
  // to PROCESSING when "six" comes in, but still takes over the added `deepLink`.
  test.each<[string, Message | undefined, Partial<ReceivedMessage>, object | undefined]>([
    ["a new message", undefined, { modified: at(1) }, { state: NEW }],
    [
      "the viewer's own message, written with a fast clock",
      stored({ uuid: null, state: PROCESSING }),
      { modified: at(1) },
      { state: NEW },
    ],
    [
      "an earlier text of a message that the viewer has corrected before sending it again",
      corrected,
      { content: { message: "six", deepLink: "link" } },
      { state: PROCESSING, content: { message: "seven", deepLink: "link" } },
    ],
    [
      "a corrected message to which the service has only added something",
      corrected,
      { content: { message: "seven", deepLink: "link" } },
      { state: NEW },
    ],
    [
      "a corrected message that was deleted on another device",
      corrected,
      { state: REMOVED, content: {} },
      { state: REMOVED },
    ],
    ["the same version again", stored({}), { modified: at(5) }, { state: NEW }],
    ["an edit", stored({}), { modified: at(6), state: EDITED }, { state: EDITED }],
    ["the version before an edit", stored({ state: EDITED }), { modified: at(4) }, undefined],
    ["a message that was removed here", stored({ state: REMOVED }), { modified: at(6) }, undefined],
    [
      "a message that was moved here",
      stored({ state: MOVED }),
      { modified: at(6), state: EDITED },
      undefined,
    ],
    [
      "a message that the service still counts as unread",
      stored({ read: true }),
      { modified: at(6), read: false },
      { read: true },
    ],
  ])("%s", (_, before, received, expected) => {
    const message = { state: NEW, ...received } as ReceivedMessage
    const result = newest(before, message)
    // Only the fields named in the row are compared.
    if (expected) expect(result).toMatchObject(expected)
    else expect(result).toBeUndefined()
  })

  test("a message whose removal has arrived first", () => {
    const message = { state: NEW, modified: at(1) } as ReceivedMessage
    // The third argument says that a removal is already known. It wins over the received NEW, so
    // the message never appears.
    expect(newest(undefined, message, true)?.state).toBe(REMOVED)
  })
})

// The columns are the state before, the received one and the one that was stored in the end. True
// means that the number of comments changes, also through a removal. A comment of one's own counts
// when PROCESSING becomes NEW, and not a second time when NEW comes again.
test.each<[MessageState | undefined, MessageState, MessageState, boolean]>([
  [undefined, NEW, NEW, true],
  [PROCESSING, NEW, NEW, true],
  [NEW, NEW, NEW, false],
  [undefined, NEW, REMOVED, false],
  [NEW, EDITED, EDITED, false],
  [EDITED, REMOVED, REMOVED, true],
  [REMOVED, REMOVED, REMOVED, false],
])("a comment that was %s and comes as %s is counted", (before, received, after, expected) => {
  expect(isCounted(before, received, after)).toBe(expected)
})

// A SMALL room lists all its members, so the count follows the list: "b" is known already, and 1
// is corrected to 2. A LARGE room lists only some, so the count itself goes from 900 to 901 or
// 899, even if the one who leaves isn't listed.
test.each([
  ["SMALL", ["a"], 1, "b", true, ["a", "b"], 2],
  ["SMALL, known already", ["a", "b"], 1, "b", true, ["a", "b"], 2],
  ["LARGE", ["a"], 900, "b", true, ["a", "b"], 901],
  ["SMALL", ["a", "b", "b"], 2, "b", false, ["a"], 1],
  ["LARGE", ["a"], 900, "b", false, ["a"], 899],
] as const)("members of a %s room", (size, members, membersCount, id, joins, after, count) => {
  // The part after the comma only tells the rows apart. The members are copied because the table
  // is read-only.
  const room = { members: [...members], membersCount, size: size.split(",")[0] as "SMALL" }
  expect(membersAfter(room, id, joins)).toEqual({ members: after, membersCount: count })
})

// In the first row, the type and the state hold values that don't fit them, so both are worked out
// again: `.pdf` gives FILES. Values that fit are kept, even FILES for a `.jpg`.
test.each([
  [{ url: "a.pdf", type: "NEW", state: "MEDIA" }, "FILES", "UPLOADED"],
  [{ url: "a.jpg" }, "MEDIA", "UPLOADED"],
  [{ url: "a.jpg", type: "FILES", state: "NEW" }, "FILES", "NEW"],
])("the attachment %o", (attachment, type, state) => {
  expect(describeAttachment(attachment as never)).toMatchObject({ type, state })
})

test.each([
  ["anna", true],
  ['say "hi"', true],
  ["c:\\temp", true],
  ["soup.pdf", true],
  ["message", false],
  ["7", false],
  ["https", false],
  [".*", false],
])("a search for %s finds only visible text", (searched, expected) => {
  const content = {
    message: 'ºº7$Annaºº, say "hi" to c:\\temp',
    attachments: [{ url: "https://x.y/1", name: "soup.pdf" }],
  }
  // The pattern runs over the JSON text, in which quotes and backslashes are escaped. It must not
  // match keys ("message"), the id in a mention ("7") or a url ("https"), and `.*` has to be taken
  // literally.
  expect(new RegExp(showing(searched), "iu").test(JSON.stringify(content))).toBe(expected)
})

// The rows lie on both sides of the limits: between 59 and 61 minutes normally, between 9 and 11
// if forced. A feed that was never fetched is always stale.
test.each([
  [undefined, false, true],
  [59, false, false],
  [61, false, true],
  [9, true, false],
  [11, true, true],
])("a feed of %s minutes ago, forced: %s", (minutes, isForced, expected) => {
  const now = new Date()
  const latest = minutes === undefined ? undefined : new Date(now.getTime() - minutes * 60_000)
  expect(isFeedStale(latest, isForced, now)).toBe(expected)
})

describe("notifications", () => {
  // Muting and `isWanted` hold back ordinary texts, but not receipts and the like. A purchase is
  // announced despite muting, unless it is the viewer's own.
  test.each<[MessageType, { muted?: boolean; isWanted?: boolean; id?: string }, boolean]>([
    ["TEXT", {}, true],
    ["TEXT", { muted: true }, false],
    ["TEXT", { isWanted: false }, false],
    ["PAYMENT_RECEIPT", { muted: true, isWanted: false }, true],
    ["TRIAL_PERIOD_END", { muted: true }, true],
    ["VERIFICATION", { muted: true }, true],
    ["REACTION_NOTIFICATION", {}, false],
    ["BUY_PRODUCT", { muted: true }, true],
    ["BUY_PRODUCT", { id: "me" }, false],
  ])("%s %o", (type, { muted = false, isWanted = true, id = "ann" }, expected) => {
    expect(isAnnounced(type, { member: { id, muted }, viewerId: "me", isWanted })).toBe(expected)
  })

  // Which field names the person depends on the type: a text goes by its creator even if there is
  // a `senderId`, and a purchase prefers `senderId` to `refereeId`.
  test.each<[MessageType, object, string | undefined]>([
    ["TEXT", { senderId: "1" }, "creator"],
    ["TIP_INCOME", { refereeId: "2", creatorId: "4" }, "2"],
    ["BUY_PRODUCT", { senderId: "1", refereeId: "2" }, "1"],
    ["VERIFICATION_FINISHED", { accountId: "5" }, "5"],
  ])("%s %o is about", (type, content, expected) => {
    expect(concernedMember({ type, content, creatorId: "creator" })).toBe(expected)
  })

  const room = { id: "1", type: "GROUP", name: "Runners" } as const
  // Without a name, the title has to fall back on the member.
  const direct = { id: "1", type: "DIRECT", name: null } as const
  const general = { id: "2", name: "General" }
  const member = { avatar: null, visibleAs: "Anna" }

  // The second column replaces parts of the notice and the third parts of the message. The last
  // two are the title and the body. A paid post must show its preview and never its text.
  test.each<[string, object, object, string, string]>([
    [
      "a text",
      { room },
      { content: { message: "hi ºº7$Benºº" } },
      "Runners#General",
      "Anna: hi @Ben",
    ],
    [
      "in a direct room",
      { room: direct, topic: undefined },
      { content: { message: "hi" } },
      "Anna",
      "Anna: hi",
    ],
    [
      "a mention",
      {},
      { type: "ATTACHMENT", mentions: ["me"], content: { message: "look" } },
      "Runners#General",
      "Anna has mentioned you in General\nlook",
    ],
    ["a file", {}, { type: "ATTACHMENT" }, "Runners#General", "Anna sent a file"],
    [
      "a voice message",
      {},
      { type: "VOICE", content: { url: "u" } },
      "Runners#General",
      "Anna: Voice message",
    ],
    [
      "a paid post",
      {},
      { paymentRule: PaymentRule.PAID, content: { message: "secret", preview: "see" } },
      "Runners#General",
      "Anna: see",
    ],
    [
      "a tip without an amount",
      {},
      { type: "TIP_INCOME", content: { url: "u", deepLink: "d" } },
      "Payment receipt",
      "Congratulations! You got tipped 0 on d. Get the deets: u",
    ],
    [
      "a subscription's receipt",
      {},
      {
        type: "SUBSCRIPTION_RECEIPT",
        content: { amount: 5, currency: "USD", url: "u", roomName: "Chefs" },
      },
      "Your payment  for subscription of $5.00 was successfully processed. Tap for details.",
      "Thank you for subscribing to Chefs! Your payment of $5.00 was successfully processed. Details: u",
    ],
    [
      "a plan that ended",
      {},
      { type: "SUBSCRIPTION_PLAN_DEACTIVATED", content: { planName: "Gold", roomName: "Chefs" } },
      "Subscription",
      "Subscription plan Gold of the Group Chefs was deactivated by creator.",
    ],
  ])("%s", (_, notice, data, title, body) => {
    const message = { type: MessageType.TEXT, paymentRule: PaymentRule.FREE, ...data }
    const payload = { contentType: "MESSAGE", data: message } as const
    // `notice` comes last, so a row can swap the room or take the topic away. The viewer is "me",
    // which is what makes the mention row a mention.
    const described = describeMessageNotification(
      { room, topic: general, member, payload, ...notice } as never,
      "me",
    )
    expect(described).toEqual({ title, body })
  })
})
