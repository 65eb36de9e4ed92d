/*
 * Checks which buttons appear for combinations of room, topic and mode. Each row overrides only
 * what matters for its case, and the rest comes from `describeChat` and the default mode.
 */
import { expect, test } from "vitest"
import { DEFAULT_TOPIC_ID, PaymentRule, TopicType } from "@/foundation"
import { describeChat } from "@/testing/chat"
import { getVisibleIcons } from "./visibleIcons"

const paid = { paymentRule: PaymentRule.PAID }
/**
 * Differs from `paid` only in the admin, so the two rows show that the role brings the button, not
 * the room alone.
 */
const ownPaid = { ...paid, admins: ["me"] }

test.each([
  ["a free room", { admins: ["me"] }, {}, {}, "hashtag-square at clip"],
  ["a member of a paid room", paid, {}, {}, "hashtag-square at clip"],
  ["an admin of a paid room", ownPaid, {}, {}, "hashtag-square at clip paid-variant"],
  [
    "an admin of a paid room, with all topics in view",
    ownPaid,
    { id: DEFAULT_TOPIC_ID },
    {},
    "hashtag-square at clip",
  ],
  [
    "an admin who writes a paid post",
    ownPaid,
    {},
    { isFullHeight: true },
    "hashtag-square at clip",
  ],
  ["an edited message", {}, {}, { isEditing: true }, "hashtag-square at"],
  ["comments", {}, { type: TopicType.Comment }, {}, "at clip"],
])("the buttons of the composer: %s", (_, room, topic, mode, expected) => {
  const icons = getVisibleIcons(describeChat(room, topic), {
    isEditing: false,
    isFullHeight: false,
    ...mode,
  })
  // Joining the names checks their order as well as their presence.
  expect(icons.join(" ")).toBe(expected)
})
