import type { Messages } from "@lingui/core"
import { catalogs } from "@/i18n"
import { i18n } from "../texts/i18n"

/** Brings the texts of a language; one that we don't have shows the English defaults. */
export const loadCatalog = async (languageTag: string): Promise<void> => {
  const load = catalogs[languageTag]
  const catalog = load ? ((await load()).default as Messages) : {}
  i18n.load(languageTag, Object.fromEntries(Object.entries(catalog).map(asPieces)))
}

/** The library takes a plain text for a message that it has yet to parse, at every lookup. */
const asPieces = ([id, entry]: [string, Messages[string]]) =>
  [id, typeof entry === "string" ? [entry] : entry] as const
