/*
 * Checks how an event turns into changes for a stored product: one with `attachments` yields the
 * id and the pictures alone, any other the remaining fields.
 */
import { expect, test } from "vitest"
import { Currency } from "@/foundation"
import { readProductEvent } from "./readProductEvent"

test("an event only clears optional fields", () => {
  const event = {
    name: "",
    price: 0,
    currency: Currency.EUR,
    quantity: 4,
    isInfinite: true,
    shippingPrice: 0,
  }
  // `toEqual` ignores undefined keys, so the empty name and the price of 0 count as absent.
  expect(readProductEvent(event, { id: "1", attachments: undefined })).toEqual({
    id: "1",
    currency: "EUR",
    quantity: null,
    shippingPrice: 0,
    shippingDescription: null,
  })
})

test("an event with pictures changes no other fields, and there is always a main picture", () => {
  const event = { name: "Bread", attachments: [{ url: "a" }, { url: "b" }] }
  expect(readProductEvent(event, { id: "1", attachments: undefined })).toEqual({
    id: "1",
    attachments: [{ url: "a", isMain: true }, { url: "b" }],
  })
})
