/*
 * Checks the group lists and predicates of the enumerations with sample types and total sizes.
 */
import { expect, test } from "vitest"
import * as enums from "./enums"

const { isPaymentMessage, isPrivateOrDirectRoom, isSubscriptionMessage } = enums

test("message types fall into their groups", () => {
  // 7 news, 12 payment, 3 product and 8 subscription types make 30; an overlap would lower the
  // count.
  expect(new Set(enums.MESSAGE_USER_TYPES).size).toBe(30)
  expect(Object.keys(enums.MessageType)).toHaveLength(43)
  expect(isPaymentMessage("EMAIL_UPDATE")).toBe(true)
  expect(isPaymentMessage("SUBSCRIPTION_RECEIPT")).toBe(true)
  expect(isSubscriptionMessage("SUBSCRIPTION_RECEIPT")).toBe(false)
  expect(isSubscriptionMessage(undefined)).toBe(false)
  expect(isPrivateOrDirectRoom("PRIVATE")).toBe(true)
  expect(isPrivateOrDirectRoom("direct")).toBe(false)
})
