import { expect, test } from "vitest"
import { DEFAULT_TOPIC_ID, PaymentRule, TopicType } from "@/foundation"
import { getVisibleIcons } from "./visibleIcons"

const usual = {
  room: { paymentRule: PaymentRule.FREE as PaymentRule },
  topic: { id: "1" },
  isAdmin: false,
  isEditing: false,
  isFullHeight: false,
}
const paid = { room: { paymentRule: PaymentRule.PAID as PaymentRule } }

test.each<[string, Partial<Parameters<typeof getVisibleIcons>[0]>, string]>([
  ["a free room", { isAdmin: true }, "hashtag-square at clip"],
  ["a member of a paid room", paid, "hashtag-square at clip"],
  ["its admin", { ...paid, isAdmin: true }, "hashtag-square at clip paid-variant"],
  [
    "its admin, all topics in view",
    { ...paid, isAdmin: true, topic: { id: DEFAULT_TOPIC_ID } },
    "hashtag-square at clip",
  ],
  [
    "its admin, writing a paid post",
    { ...paid, isAdmin: true, isFullHeight: true },
    "hashtag-square at clip",
  ],
  ["an edit", { isEditing: true }, "hashtag-square at"],
  ["comments", { topic: { id: "1", type: TopicType.Comment } }, "at clip"],
])("%s", (_, given, expected) => {
  expect(getVisibleIcons({ ...usual, ...given }).join(" ")).toBe(expected)
})
