/*
 * Checks the functions behind the phone input without rendering it: how an entry starts, how typed
 * text changes it, and how it becomes the reported value. The first column of each table completes
 * the name of the test.
 */
import { expect, test } from "vitest"
import { readTyped, startEntry, toValue } from "./phoneValue"

// "12" gives no number, so the region decides. "JP" isn't in the list, so its first country, "AG",
// is used.
test.each([
  ["a stored number", "+358401234567", "DE", "FI", "401234567"],
  ["no number", undefined, "DE", "DE", ""],
  ["an invalid number", "12", "DE", "DE", ""],
  ["a country that isn't in the list", undefined, "JP", "AG", ""],
])("starts with %s", (_, phone, region, expected, text) => {
  const entry = startEntry(phone, region)
  expect([entry.country, entry.text]).toEqual([expected, text])
})

// Each row starts in Germany. The last text is longer than 16 characters, so it is reduced to its
// 19 digits and then cut to 16.
test.each([
  ["as typed", "151 234-567", "DE", "151 234-567"],
  ["an international number selects its country", "+358 40 1234567", "FI", "401234567"],
  ["two zeros instead of the plus", "00358401234567", "FI", "401234567"],
  [
    "invisible characters around the number",
    "\u202A+358\u00A040\u00A01234567\u202C",
    "FI",
    "401234567",
  ],
  ["an incomplete number", "+35840", "DE", "+35840"],
  ["a number from a country that isn't in the list", "+81 90 1234 5678", "DE", "+81 90 1234 5678"],
  ["digits of other scripts without letters", "٠١٥١ ab🙂", "DE", "0151 "],
  ["no more than 16 characters", "(0151) 234 567 890 123 456", "DE", "0151234567890123"],
])("parses typed or pasted text: %s", (_, typed, expected, text) => {
  const entry = readTyped(typed, { country: "DE", text: "" })
  expect([entry.country, entry.text]).toEqual([expected, text])
})

// An invalid number keeps its spaces and zero. The Italian zero belongs to the national number, so
// it stays.
test.each([
  ["a valid number and removes the national prefix", "DE", "0151 23456789", true, "15123456789"],
  ["the same digits in another country", "US", "0151 23456789", false, "0151 23456789"],
  ["a number that starts with a zero", "IT", "0236618300", true, "0236618300"],
  ["nothing", "DE", "", false, undefined],
])("validates %s", (_, code, text, isPhoneValid, phone) => {
  expect(toValue({ country: code, text })).toMatchObject({ isPhoneValid, phone })
})
