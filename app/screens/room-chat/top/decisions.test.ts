/*
 * Checks the functions that decide what the top bar shows: the strip of topics, a topic's menu and
 * its position, the text under the room's name and the summary of a pinned message. Nothing is
 * rendered: the cases pass plain data and compare the results. `followed` and `strip` build the
 * topics and the chat for the strip cases, while the others write their data inline.
 */
import { describe, expect, test } from "vitest"
import type { Message, Product, Room } from "@/data/protocol"
import { MessageType, PaymentRule, RoomType, topicState } from "@/foundation"
import { describeChat } from "@/testing/chat"
import { describeTopic } from "./header/describeHeader"
import { describePinned } from "./pinned/describePinned"
import { ActionType, actions } from "./topics/actions"
import { describeStrip } from "./topics/describeStrip"
import { placeMenu } from "./topics/placeMenu"

/**
 * Makes active, followed topics with ids from `t1` up to the count.
 */
const followed = (count: number) =>
  Array.from({ length: count }, (_, index) => ({
    id: `t${index + 1}`,
    unfollowed: false,
    state: topicState.ACTIVE as topicState,
  }))
const strip = (topicId: string, topics = followed(3), room: Partial<Room> = {}) =>
  describeStrip(describeChat(room, { id: topicId }), topics)

describe("the strip", () => {
  // Twelve topics are more than the strip shows. With `t10` open, the first ten stay as they are.
  // With `t11` open, `t9` and `t10` give way, leaving `t1` to `t8` and then `t11`: nine tabs. An
  // id without a followed topic, such as `other`, changes nothing.
  test.each([
    ["a topic among the first ten", "t10", "t1 t2 t3 t4 t5 t6 t7 t8 t9 t10", false],
    ["a later topic is shown at the end", "t11", "t1 t2 t3 t4 t5 t6 t7 t8 t11", true],
    ["all topics in view", "__general__", "t1 t2 t3 t4 t5 t6 t7 t8 t9 t10", false],
    ["a topic that isn't followed", "other", "t1 t2 t3 t4 t5 t6 t7 t8 t9 t10", false],
  ])("%s", (_, topicId, shown, isCurrentAtEnd) => {
    expect(strip(topicId, followed(12))).toMatchObject({
      shownIds: shown.split(" "),
      isCurrentAtEnd,
    })
  })

  test("unfollowed and deleted topics have no tab, but are in the list of topics", () => {
    const [one, two, three] = followed(3)
    const topics = [{ ...one!, unfollowed: true }, two!, { ...three!, state: topicState.DELETED }]
    expect(strip("t2", topics)).toMatchObject({
      shownIds: ["t2"],
      isEmptyTopics: false,
    })
    // The single tab above didn't count as empty, because two more topics existed. One topic alone
    // does, and two don't.
    expect(strip("t1", followed(1)).isEmptyTopics).toBe(true)
    expect(strip("t1", followed(2)).isEmptyTopics).toBe(false)
  })

  // The type of the room can overrule payment: a paid notification channel has no shop. The empty
  // list of topics shows that a shop needs none.
  test.each([
    [PaymentRule.PAID, RoomType.GROUP, true],
    [PaymentRule.SUBSCRIPTION, RoomType.CHANNEL, true],
    [PaymentRule.FREE, RoomType.GROUP, false],
    [PaymentRule.PAID, RoomType.NOTIFICATION_CHANNEL, false],
  ])("the shop: %s in a %s", (paymentRule, type, expected) => {
    expect(strip("t1", [], { paymentRule, type }).hasShop).toBe(expected)
  })
})

test.each([
  ["a member", {}, ["Mute", "Unfollow"]],
  ["an admin", { canLock: true, canDelete: true }, ["Mute", "Lock", "Unfollow", "Delete"]],
])("the menu of a topic: %s", (_, rights, expected) => {
  // Pressing the entries in turn records the name of the action each one reports, which checks
  // both their order and their wiring.
  const chosen: string[] = []
  const entries = actions({
    isMuted: false,
    isLocked: false,
    canLock: false,
    canDelete: false,
    ...rights,
    onAction: ({ type }) => chosen.push(ActionType[type]),
  })
  for (const { onPress } of entries) onPress?.({})
  expect(chosen).toEqual(expected)
})

// The tab is 120 wide, so at 100 its middle is 160, and a menu of 180 starts at 160 - 90 = 70. Its
// top is 60 + 40 + 1 = 101. At 10 the menu would start at -20, and at 250 it would end at 400,
// beyond 360, so a margin of 24 applies instead.
test.each([
  ["below the middle of the tab", 100, { top: 101, left: 70 }],
  ["clear of the left edge", 10, { top: 101, left: 24 }],
  ["clear of the right edge", 250, { top: 101, right: 24 }],
])("the menu of a topic is placed %s", (_, pageX, expected) => {
  expect(placeMenu({ pageX, pageY: 60, width: 120, height: 40 }, 180, 360)).toEqual(expected)
})

// Searching takes precedence over the topic's name. A reserved id gives a plain title, while the
// reserved payments name keeps its hash sign.
test.each([
  [{ id: "1", name: "art" }, false, "#art"],
  [{ id: "1", name: "art" }, true, "Group Search"],
  [{ id: "__shop__" }, false, "Shop"],
  [{ id: "__general__" }, false, "All Events"],
  [{ id: "1", name: "__payments_topic__" }, false, "#Payments"],
])("the text below the name of the room: %o", (topic, isSearching, expected) => {
  expect(describeTopic(topic, isSearching)).toBe(expected)
})

describe("a pinned message", () => {
  const TEXT = { type: MessageType.TEXT, paymentRule: PaymentRule.FREE }
  const { ATTACHMENT } = MessageType
  const product = { name: "Mug", attachments: [{ url: "mug.jpg" }] } as unknown as Product
  // The name stays the same while the extension in `url` varies, so the cases show that the
  // address decides between photo, video and file.
  const file = (url: string) => ({ content: { attachments: [{ url, name: "plan.pdf" }] } })
  test.each([
    ["a text", { content: { message: "Hi" } }, "Hi"],
    ["the free preview of a paid text", { content: { preview: "Part one" } }, "Part one"],
    ["a photo", { type: ATTACHMENT, ...file("a.jpg") }, "Photo Message"],
    ["a video", { type: ATTACHMENT, ...file("a.mp4") }, "Video Message"],
    ["a file", { type: ATTACHMENT, ...file("a.pdf") }, "plan.pdf"],
    ["a voice", { type: MessageType.VOICE, content: {} }, "Voice message"],
    ["a message that isn't loaded yet", undefined, ""],
  ])("%s", (_, message, expected) => {
    // `message &&` passes undefined through as it is. Spreading it would give a text without
    // content instead of a message that isn't loaded.
    expect(describePinned(message && ({ ...TEXT, ...message } as Message)).message).toBe(expected)
  })

  test("a product shows its name and picture, a locked post its blurred picture", () => {
    const offer = { ...TEXT, type: MessageType.SHOP_PRODUCT, content: { productId: "1" } }
    expect(describePinned(offer as Message, product)).toMatchObject({
      message: "Mug",
      attachments: [{ url: "mug.jpg" }],
    })
    // The attachments are empty, so the expected picture can come only from `blurUrl`.
    const locked = {
      type: ATTACHMENT,
      paymentRule: PaymentRule.PAID,
      content: { attachments: [], blurUrl: "blur.jpg" },
    }
    expect(describePinned(locked as unknown as Message)).toMatchObject({
      attachments: [{ url: "blur.jpg" }],
      isBlurAttachment: true,
    })
  })
})
