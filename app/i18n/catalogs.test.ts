/*
 * Keeps the translation catalogs consistent with each other and with the texts declared in the
 * code. Each language is compared with English by its ids, values, marks and plural forms. For the
 * code's side, the text modules are imported eagerly and their entries called while a spy records
 * what they look up. A separate scan of the sources makes sure that no declaration escapes this
 * import.
 */
import { readdirSync, readFileSync } from "node:fs"
import { compileMessage } from "@lingui/message-utils/compileMessage"
import { expect, test, vi } from "vitest"
import { i18n } from "@/foundation"
import { catalogs } from "."
import englishOnly from "./englishOnly.json"
import { firstTexts } from "./firstTexts"

/**
 * A catalog entry is a plain string or a list of pieces, where an array stands for a value and may
 * carry its plural forms.
 */
type Piece = string | [name: string] | [name: string, "plural", Record<string, string | string[]>]
type Catalog = Record<string, string | Piece[]>

const load = async (language: string) => (await catalogs[language]!()).default as Catalog
const english = await load("en")

/** Translations that intentionally lack a value or a mark of the English text. */
const DIFFERENT: Record<string, string[]> = {
  "zh-Hans": ["member.profile.link.description", "rooms.room-forward.undeliveredTopics"],
  ru: ["member.profile.link.description", "payment.content.success"],
  de: ["alert.closeRoomBody", "member.profile.link.description", "payment.content.success"],
}

test.each(Object.keys(catalogs))(
  "%s has every text, with its values, marks and plurals",
  async (language) => {
    const catalog = await load(language)
    // Compares arrays, so the ids must also be in the same order as in English.
    expect(Object.keys(catalog)).toEqual(Object.keys(english))
    expect(catalog).toMatchObject(firstTexts[language]!)

    const different = Object.keys(catalog).filter(
      (id) => String(valuesAndMarks(catalog[id]!)) !== String(valuesAndMarks(english[id]!)),
    )
    // An exact match: a listed text that no longer differs fails too, and the list must follow the
    // catalog's order.
    expect(different).toEqual(DIFFERENT[language] ?? [])

    const categories = new Intl.PluralRules(language).resolvedOptions().pluralCategories
    // A missing category may fall back to `other`, but an empty form counts as incomplete.
    const incomplete = Object.keys(catalog).filter((id) =>
      pluralForms(catalog[id]!).some((forms) =>
        categories.some((it) => !(forms[it] ?? forms.other)),
      ),
    )
    expect(incomplete).toEqual([])
  },
)

/**
 * Imported before the tests, because on a busy machine this takes longer than a test's time limit.
 */
const modules = import.meta.glob<object>(
  ["../foundation/texts/*.ts", "../**/texts.ts", "!**/*.test.ts"],
  { eager: true },
)

test("all texts are declared in files that the next test reads", () => {
  const files = readdirSync("app", { recursive: true, encoding: "utf8" })
  const declaring = files.filter(
    (file) =>
      /\.tsx?$/.test(file) && /\btext\(\s*"[^"]+",/.test(readFileSync(`app/${file}`, "utf8")),
  )
  // The glob's keys are relative to this folder, the scanned names to `app`, hence the added
  // "../".
  expect(declaring.filter((file) => !(`../${file}` in modules))).toEqual([])
})

test("the catalogs have all texts of the code, and need only the values that it provides", () => {
  const lookUp = vi.spyOn(i18n, "_")
  for (const module of Object.values(modules)) {
    for (const table of Object.values(module)) {
      // Modules may also export functions or other values; only plain objects are treated as
      // tables of texts.
      if (Object.getPrototypeOf(table) !== Object.prototype) continue
      // Without values, each call still passes its id and English message to the spied lookup.
      for (const entry of Object.values(table)) (entry as (values: unknown) => string)({})
    }
  }
  const drawn = lookUp.mock.calls.map(
    ([descriptor]) => descriptor as unknown as { id: string; message: string },
  )
  // Guards against passing with few or no texts, for example when the glob matches too little.
  expect(drawn.length).toBeGreaterThan(400)

  const unknown = drawn.filter(({ id }) => !(id in english) && !englishOnly.includes(id))
  expect(unknown).toEqual([])

  const lacking = drawn.filter(({ id, message }) => {
    const given = valuesAndMarks(compileMessage(message) as Piece[])
    // Checks one direction only: the code may offer a value that the catalog doesn't use, but not
    // the reverse.
    return valuesAndMarks(english[id] ?? "").some((value) => !given.includes(value))
  })
  expect(lacking).toEqual([])
})

/**
 * For example, ["Hi ", ["name"], " <0>x</0>"] gives ["</0>", "<0>", "{name}"]. Serializing the
 * entry also finds marks inside plural forms; sorting and removing duplicates lets translations
 * reorder or repeat them.
 */
const valuesAndMarks = (entry: string | Piece[]): string[] => {
  const pieces = typeof entry === "string" ? [entry] : entry
  const names = pieces.filter((piece) => typeof piece !== "string").map(([name]) => `{${name}}`)
  const marks = JSON.stringify(entry).match(/<\/?\d>/g) ?? []
  return [...new Set([...names, ...marks])].sort()
}

const pluralForms = (entry: string | Piece[]) =>
  typeof entry === "string"
    ? []
    : entry.flatMap((piece) => (typeof piece !== "string" && piece[2] ? [piece[2]] : []))
