import type { Language } from "./deviceLocales"

/** Sets the page's text direction, and the language for screen readers. */
export const setPageLanguage = ({ languageTag, isRTL }: Language): void => {
  if (!globalThis.document) return
  document.documentElement.lang = languageTag
  document.documentElement.dir = isRTL ? "rtl" : "ltr"
}

export const isPageRTL = (): boolean => globalThis.document?.documentElement.dir === "rtl"
