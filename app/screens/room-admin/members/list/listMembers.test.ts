/*
 * Checks how the sorting of a room's people depends on who is looking. The same room and people
 * are sorted for three viewers, and each result is flattened into one string, so that order, roles
 * and counts are compared together.
 */
import { expect, test } from "vitest"
import { PaymentRule, RoomSize, RoomType } from "@/foundation"
import { listMembers } from "./listMembers"

/**
 * The lists overlap on purpose: "busy" is admin and assistant, "helper" is assistant and
 * subscriber. To the fan, who sees no assistants, busy is an admin and helper a subscriber.
 */
const room = {
  type: RoomType.GROUP,
  creatorId: "creator",
  admins: ["admin", "busy"],
  assistants: ["helper", "busy"],
  subscribers: ["payer", "helper"],
  banned: ["rude"],
  isPeeked: false,
  opened: true,
  size: RoomSize.SMALL,
  paymentRule: PaymentRule.FREE,
  isTopicCreationRestricted: false,
  donationsOn: false,
  paidLikesOn: false,
}
const people = "fan rude payer busy helper admin creator".split(" ").map((id) => ({ id }))

/** Everybody is in one section, with their role. Only admins and the creator see assistants. */
test.each([
  [
    "creator",
    "admin:admin creator:creator busy:assistant helper:assistant SUBSCRIBERS(1) payer FOLLOWERS(1) fan BANNED(1) rude",
  ],
  [
    "admin",
    "admin:admin creator:creator busy:assistant helper:assistant SUBSCRIBERS(1) payer FOLLOWERS(1) fan",
  ],
  ["fan", "busy:admin admin:admin creator:creator SUBSCRIBERS(2) payer helper FOLLOWERS(1) fan"],
])("the sections that the %s sees", (id, expected) => {
  // A title becomes "BANNED(1)", an assistant "busy:assistant", and somebody without a role just
  // "fan".
  const entries = listMembers({ room, viewer: { id }, people }).map((entry) =>
    "title" in entry
      ? `${entry.title.toUpperCase()}(${entry.count})`
      : [entry.id, entry.role].filter(Boolean).join(":"),
  )
  expect(entries.join(" ")).toBe(expected)
})
