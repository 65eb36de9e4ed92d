/*
 * Checks which fields of an address the schema rejects, depending on the country, and how the
 * country is named for the seller.
 */
import { expect, test } from "vitest"
import type { ValidationError } from "yup"
import type { ShippingAddress } from "@/data/protocol"
import { addressSchema, createAddress, nameCountry } from "./shippingAddress"

const complete = { streetAddress: "14 Hill", city: "Ame", state: "ME", zipCode: "04101" }

const findWrong = (country: string, changes: Partial<ShippingAddress>) => {
  try {
    // Without `abortEarly: false`, yup would stop at the first error and `inner` wouldn't list all
    // wrong fields.
    addressSchema.validateSync(
      { ...createAddress(country), ...complete, ...changes },
      { abortEarly: false },
    )
  } catch (error) {
    return (error as ValidationError).inner.map(({ path }) => path)
  }
  return []
}

// Texts are trimmed before they are measured, so " 1 " counts as one character, below the minimum
// of two. "??" is no known country: `createAddress` replaces it with an empty text, which the
// schema then rejects.
test.each<[string, Partial<ShippingAddress>, wrong: string[]]>([
  ["US", {}, []],
  ["US", { state: "", zipCode: " 1 " }, ["state", "zipCode"]],
  ["US", { streetAddress: "A", city: "" }, ["streetAddress", "city"]],
  ["DE", { state: "" }, []],
  ["DE", { zipCode: "" }, ["zipCode"]],
  ["JP", { state: "" }, ["state"]],
  ["HK", { zipCode: "" }, []],
  ["??", {}, ["country"]],
  ["US", { email: "ben@x" }, ["email"]],
  ["US", { email: " ben@example.org ", phone: "+1 (202) 555-0107" }, []],
])("in %s with %o, these fields are wrong: %o", (country, changes, wrong) => {
  expect(findWrong(country, changes)).toEqual(wrong)
})

test("the seller gets the name of the country", () => {
  const address = addressSchema.cast({ ...createAddress("DE"), ...complete })
  expect(nameCountry(address)).toMatchObject({ state: "ME", city: "Ame", country: "Germany" })
})
