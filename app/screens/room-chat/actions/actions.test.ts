import { describe, expect, test } from "vitest"
import type { Message } from "@/data/protocol"
import { PaymentType } from "@/foundation"
import { describeChat } from "@/testing/chat"
import { findContact } from "./useInvitations"
import { describeDonors } from "./usePayment"

describe("whoever receives the money sees who has paid, and nobody else", () => {
  const member = describeChat()
  const admin = describeChat({ admins: ["me"] })
  const assistant = describeChat({ assistants: ["me"] })
  const by = (creatorId: string) => ({ creatorId, uuid: "u", topicId: "t" }) as Message
  const { PaidLike, PayPerPost, Product, Donate, RedEnvelope } = PaymentType
  const order = { quantity: 1, cost: 5, orderId: "o", currency: "USD" }

  test.each([
    ["own paid like", { type: PaidLike, message: by("me") }, member, true],
    ["another's paid like", { type: PaidLike, message: by("ben") }, admin, false],
    ["paid like of the assisted", { type: PaidLike, message: by("ann") }, assistant, true],
    ["paid like of no one known", { type: PaidLike, message: undefined }, member, false],
    ["post, to a member", { type: PayPerPost, message: by("ben") }, member, false],
    ["post, to an admin", { type: PayPerPost, message: by("ben") }, admin, true],
    ["product, to an admin", { type: Product, message: by("ben") }, admin, true],
    ["product an admin buys", { type: Product, message: by("ben"), order }, admin, false],
    ["red envelope", { type: RedEnvelope, message: by("ben"), redEnvelopeId: "r" }, member, true],
    ["donation", { type: Donate }, admin, false],
  ])("%s", (_, request, chat, isReceived) => {
    expect(describeDonors(request, chat) !== undefined).toBe(isReceived)
  })
})

test.each([
  ["Ann", "Ann"],
  ["ann", "Ann"],
  ["An", undefined],
  ["", undefined],
])("the room %o belongs to the contact %o", (roomName, expected) => {
  const contacts = [{ name: "Joanna" }, { name: null }, { name: "" }, { name: "Ann " }]
  expect(findContact(contacts, roomName)?.name?.trim()).toBe(expected)
})
