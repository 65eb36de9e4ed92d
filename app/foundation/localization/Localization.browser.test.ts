/*
 * Runs the language switch in a browser with real storage and page attributes. `Localization` is
 * shared by the tests, so the active language carries over from one to the next. The first test
 * relies on this order: it reads a text before any language is set and expects "en" to be reported
 * as a change.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { SharedStorage, STORAGE_KEY_LOCALE } from "../storage"
import { common } from "../texts"
import { formatDay } from "../utilities/dates"
import { Localization } from "./Localization"

const changes: string[] = []
let subscription: { remove(): void }
beforeEach(async () => {
  await SharedStorage.removeItem(STORAGE_KEY_LOCALE)
  subscription = Localization.onLocalizationChanged((languageTag) => changes.push(languageTag))
})
afterEach(() => {
  subscription.remove()
  changes.length = 0
})

test("starts in the device's language, and changes all texts that are read later", async () => {
  expect(common.appName()).toBe("Mivora")
  await Promise.all([Localization.setLocale(), Localization.setLocale()])
  expect(common.accept()).toBe("Peek")

  await Localization.setLocale("ru")
  await Localization.setLocale("ru")
  // Two calls for each language give one report each, whether they overlap or follow one another.
  expect(changes).toEqual(["en", "ru"])
  expect(await SharedStorage.getItem(STORAGE_KEY_LOCALE)).toBe("ru")
  expect(document.documentElement).toMatchObject({ lang: "ru", dir: "ltr" })
  // Russian chooses the form by the last digits: 21 goes with 1, but 11 and 111 go with 5.
  expect([1, 21, 3, 22, 0, 5, 11, 111].map((count) => common.members({ count }))).toEqual([
    "1 пользователь",
    "21 пользователь",
    "3 пользователя",
    "22 пользователя",
    "0 пользователей",
    "5 пользователей",
    "11 пользователей",
    "111 пользователей",
  ])

  globalThis.dispatchEvent(new Event("languagechange"))
  await Localization.setLocale()
  // The stored choice outranks the device's language, even after the browser reports a change.
  expect(Localization.getLocale()).toBe("ru")
})

test("the latest choice wins, even if the texts of an earlier one load later", async () => {
  await Localization.setLocale("en")
  changes.length = 0
  // Not awaited, so that the next call overtakes it while Finnish is still loading.
  const slow = Localization.activate("fi", false)
  await Promise.all([slow, Localization.activate("en", false)])
  expect(Localization.getLocale()).toBe("en")
  expect(changes).toEqual([])
})

test("a language without texts shows the English defaults", async () => {
  await Localization.setLocale("es")
  expect([common.ok(), common.members({ count: 1 })]).toEqual(["Ok", "1 member"])
})

test("dates are written as in the country of the user", async () => {
  const readDay = async (languages: string[], language: string) => {
    vi.spyOn(navigator, "languages", "get").mockReturnValue(languages)
    // Formats follow the next choice of a language.
    await Localization.setLocale("ru")
    await Localization.setLocale(language)
    return formatDay(new Date(2027, 0, 3))
  }
  expect(await readDay(["en-US"], "en")).toBe("01/03/2027")
  // The first entry for the chosen language decides: "de" is skipped, and "en-GB" puts the day
  // first.
  expect(await readDay(["de", "en-GB", "en-US"], "en")).toBe("03/01/2027")
  // No entry is German, so the language's own format applies.
  expect(await readDay(["en-GB"], "de")).toBe("03.01.2027")
  vi.restoreAllMocks()
})
