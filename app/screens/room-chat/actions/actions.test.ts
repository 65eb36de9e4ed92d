/*
 * Checks three decisions behind the chat's payments and invitations: whether a viewer gets the
 * list of payers, which contact belongs to a direct room, and whose name the first message
 * invites.
 */
import { describe, expect, test } from "vitest"
import type { Message } from "@/data/protocol"
import { PaymentType, RoomType } from "@/foundation"
import { describeChat } from "@/testing/chat"
import { findContact, nameWithoutAccount } from "./useInvitations"
import { describeDonors } from "./usePayment"

describe("only people who receive the money get the list of payers", () => {
  const member = describeChat()
  const admin = describeChat({ admins: ["me"] })
  const assistant = describeChat({ assistants: ["me"] })
  const by = (creatorId: string) => ({ creatorId, uuid: "u", topicId: "t" }) as Message
  const { PaidLike, PayPerPost, Product, Donate, RedEnvelope } = PaymentType
  // Only the case of a product that an admin buys passes this order: the admin is the buyer there
  // and gets no list, unlike in the case before it.
  const order = { quantity: 1, cost: 5, orderId: "o", currency: "USD" }

  test.each([
    ["tips for the viewer's message", { type: PaidLike, message: by("me") }, member, true],
    ["tips for another member's message", { type: PaidLike, message: by("ben") }, admin, false],
    [
      "tips for the creator's message, to an assistant",
      { type: PaidLike, message: by("ann") },
      assistant,
      true,
    ],
    ["tips for a missing message", { type: PaidLike, message: undefined }, member, false],
    ["a paid post, to a member", { type: PayPerPost, message: by("ben") }, member, false],
    ["a paid post, to an admin", { type: PayPerPost, message: by("ben") }, admin, true],
    ["a product, to an admin", { type: Product, message: by("ben") }, admin, true],
    ["a product that an admin buys", { type: Product, message: by("ben"), order }, admin, false],
    ["a red envelope", { type: RedEnvelope, message: by("ben"), redEnvelopeId: "r" }, member, true],
    ["a donation", { type: Donate }, admin, false],
  ])("%s", (_, request, chat, isReceived) => {
    // Only the presence of a result counts here, not its contents.
    expect(describeDonors(request, chat) !== undefined).toBe(isReceived)
  })
})

test.each([
  ["Ann", "Ann"],
  ["ann", "Ann"],
  ["An", undefined],
  ["", undefined],
])("the direct room %o belongs to the contact %o", (roomName, expected) => {
  // "Joanna" contains "ann" and comes first, so a partial match would pick her. The null and empty
  // names must not match the empty room name, and "Ann " with its space shows that contact names
  // are trimmed before comparing.
  const contacts = [{ name: "Joanna" }, { name: null }, { name: "" }, { name: "Ann " }]
  expect(findContact(contacts, roomName)?.name?.trim()).toBe(expected)
})

test.each([
  ["somebody without an account", { members: ["me"] }, "Ben"],
  ["a user", { members: ["me", "ben"] }, ""],
  ["a user who has left", { members: ["me"], creatorId: "ben" }, ""],
  ["a group of one", { members: ["me"], type: RoomType.GROUP }, ""],
])("the first message to %s invites only people without an account", (_, values, expected) => {
  // `values` comes last, so that each case can override the defaults. A creator "ben" who is
  // missing from `members` still counts as the other person, which gives an empty text.
  const room = { type: RoomType.DIRECT, name: "Ben ", creatorId: "me", ...values }
  expect(nameWithoutAccount(room, "me")).toBe(expected)
})
