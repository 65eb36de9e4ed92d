/*
 * Runs the choice of a language through a table of wishes, device languages and build settings.
 * Each row puts its device list into a stubbed browser, has it read back as locales, and compares
 * tag and direction as one string.
 */
import { expect, test, vi } from "vitest"
import { getLocales } from "@/platform/locale"
import { chooseLanguage } from "./chooseLanguage"

/**
 * "en" must stay first: without a match the first candidate is returned, so a device with only
 * "es" gets "en".
 */
const languages = ["en", "zh-Hans", "ru", "de", "fi"]
const exact = { isExactMatchOnly: true }
/**
 * The device's "de" is available but skipped, so the candidate is "ar", which isn't listed, and
 * the fallback is returned.
 */
const hix = { isExactMatchOnly: true, isDeviceIgnored: true }

test.each([
  ["the device's favourite", {}, ["de-AT", "en"], {}, "de"],
  ["the first that we speak", {}, ["es", "ru"], {}, "ru"],
  ["the script of China", {}, ["zh-CN"], {}, "zh-Hans"],
  ["not for the script of Taiwan", {}, ["zh-TW", "fi"], {}, "fi"],
  ["no match", {}, ["es"], {}, "en"],
  ["no device locale", {}, [], {}, "en"],
  ["what was stored", { stored: "fi" }, ["de"], {}, "fi"],
  ["what is asked for", { stored: "fi", asked: "ru" }, ["de"], {}, "ru"],
  ["a stored language without texts", { stored: "es" }, ["de"], {}, "es"],
  ["exactly: the device's code", {}, ["de-AT"], exact, "de"],
  ["exactly: a code that is not ours", {}, ["zh-CN", "de"], exact, "ar right to left"],
  ["exactly: a stored one that is not ours", { stored: "es" }, ["de"], exact, "ar right to left"],
  ["exactly: what is asked for", { asked: "fi" }, ["de"], exact, "fi"],
  ["exactly, without the device", {}, ["de"], hix, "ar right to left"],
])("%s", (_, wish, device, build, expected) => {
  vi.stubGlobal("navigator", { languages: device })
  const { languageTag, isRTL } = chooseLanguage(wish, getLocales(), {
    languages,
    fallback: { languageTag: "ar", isRTL: true },
    isExactMatchOnly: false,
    isDeviceIgnored: false,
    ...build,
  })
  expect(languageTag + (isRTL ? " right to left" : "")).toBe(expected)
})
