/*
 * Checks the conversion of phone numbers to the international format, and the content and order of
 * the lists of countries and states.
 */
import { expect, test } from "vitest"
import { phoneNumberToInternationalFormat } from "./phoneNumbers"
import {
  allCountriesList,
  countriesList,
  countriesListWithCodeLabel,
  statesUSAList,
} from "./pickLists"

// A number with "+" keeps its own country, whatever the region. The unsupported region "??" leaves
// no default country, so the national number can't be parsed and comes back unchanged.
test.each([
  ["(213) 373-4253", "US", "+12133734253"],
  ["+43 1 534530", "US", "+431534530"],
  ["call me", "US", "call me"],
  ["2133734253", "??", "2133734253"],
])("%s in %s", (text, region, expected) => {
  expect(phoneNumberToInternationalFormat(text, region)).toBe(expected)
})

// Lists without an argument use the current language, and the names expected for them here are
// English.
test("countries come by name, with their calling code", () => {
  expect(countriesList()).toHaveLength(64)
  expect(countriesList()[0]?.value).toBe("AG")
  expect(countriesListWithCodeLabel().find(({ value }) => value === "AT")).toEqual({
    value: "AT",
    label: "Austria (+43)",
    callingCode: "43",
  })
  expect(allCountriesList()).toHaveLength(250)
  expect(allCountriesList("de")).toContainEqual({ value: "JP", label: "Japan" })
  // Sorting follows the names in the requested language, so Cyprus comes last in German as
  // "Zypern".
  expect(countriesList("de").at(-1)?.label).toBe("Zypern")
  expect(statesUSAList()[0]).toEqual({ label: "AL", value: "AL" })
})
