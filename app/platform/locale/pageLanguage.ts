import type { Language } from "./deviceLocales"

/** Lays the page out in the direction of the language, and tells screen readers how to speak. */
export const setPageLanguage = ({ languageTag, isRTL }: Language): void => {
  if (!globalThis.document) return
  document.documentElement.lang = languageTag
  document.documentElement.dir = isRTL ? "rtl" : "ltr"
}

export const isPageRTL = (): boolean => globalThis.document?.documentElement.dir === "rtl"
