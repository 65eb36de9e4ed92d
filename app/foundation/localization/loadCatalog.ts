import type { Messages } from "@lingui/core"
import { catalogs } from "@/i18n"
import { i18n } from "../texts/i18n"

/** Loads the texts of a language. A language without texts uses the English defaults. */
export const loadCatalog = async (languageTag: string): Promise<void> => {
  const load = catalogs[languageTag]
  const catalog = load ? ((await load()).default as Messages) : {}
  i18n.load(languageTag, Object.fromEntries(Object.entries(catalog).map(asPieces)))
}

/** Wraps plain texts in a list: the library would parse a string again at every lookup. */
const asPieces = ([id, entry]: [string, Messages[string]]) =>
  [id, typeof entry === "string" ? [entry] : entry] as const
