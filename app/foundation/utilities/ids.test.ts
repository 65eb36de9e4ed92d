/*
 * Checks the form of generated ids and the results of derived ones.
 */
import { expect, test } from "vitest"
import { generateId, getMessageIdFromUUID, hashCode } from "./ids"

test("an id has 16 digits and stays exact as a number", () => {
  // The digits are random, so many rounds are needed to notice a wrong one.
  for (let round = 0; round < 1000; round++) {
    const id = generateId()
    expect(id).toMatch(/^[1-8][0-8]{15}$/)
    expect(String(Number(id))).toBe(id)
  }
})

test("a message's id is the end of its uuid", () => {
  expect(getMessageIdFromUUID("01234567-89ab-4cde-8123-456789abcdef")).toBe("8123456789abcdef")
  expect(getMessageIdFromUUID("42")).toBe("42")
})

// The last hash is negative because each step wraps to 32 signed bits.
test.each([
  ["", 0],
  ["ab", 97 * 31 + 98],
  ["https://files.example/a/long/address.jpg", -2_050_102_995],
])("hash of %j", (text, expected) => expect(hashCode(text)).toBe(expected))
