/*
 * Checks what is derived from a stubbed list of browser languages.
 */
import { expect, test, vi } from "vitest"
import { findBestAvailableLanguage, getCountry, getCurrencies } from "."

test("derives country, currencies and text direction from the preferred languages", () => {
  // The first tag is invalid and is skipped, so "he" gives the country. "hu-HU" adds no currency,
  // and "en" repeats the dollar.
  vi.stubGlobal("navigator", { languages: ["en_US.UTF-8", "he", "en-US", "hu-HU", "de", "en"] })
  expect(getCountry()).toBe("IL")
  expect(getCurrencies()).toEqual(["USD", "EUR"])
  expect(findBestAvailableLanguage(["de", "he-IL"])).toEqual({ languageTag: "he-IL", isRTL: true })

  vi.stubGlobal("navigator", { languages: [] })
  expect([getCountry(), getCurrencies()]).toEqual([undefined, []])
})
