export type DeviceLocale = {
  languageTag: string
  languageCode: string
  /** Two letters. If the browser names no country, the one where most people speak the language. */
  countryCode: string | undefined
  isRTL: boolean
}

export type Language = { languageTag: string; isRTL: boolean }

/** The user's preferred languages, the most preferred first. */
export const getLocales = (): DeviceLocale[] =>
  (globalThis.navigator?.languages ?? []).flatMap((languageTag) => {
    const locale = parse(languageTag)
    if (!locale) return []
    return {
      languageTag,
      languageCode: locale.language,
      countryCode: locale.region,
      isRTL: RIGHT_TO_LEFT_SCRIPTS.includes(locale.script ?? ""),
    }
  })

/** Users can enter anything in the browser's settings, also tags that don't exist. */
const parse = (languageTag: string): Intl.Locale | undefined => {
  try {
    return new Intl.Locale(languageTag).maximize()
  } catch {
    return undefined
  }
}

export const getCountry = (): string | undefined => getLocales()[0]?.countryCode

/** The currencies of the device's countries, limited to those that prices can have. */
export const getCurrencies = (): string[] => {
  const currencies = getLocales().map(({ countryCode = "" }) =>
    EURO_COUNTRIES.includes(countryCode)
      ? "EUR"
      : DOLLAR_COUNTRIES.includes(countryCode)
        ? "USD"
        : undefined,
  )
  return [...new Set(currencies.filter((currency) => currency !== undefined))]
}

/**
 * The candidate for the most preferred locale that has a match: the same language in the same
 * script, so that "zh-CN" matches "zh-Hans" but "zh-TW" doesn't.
 */
export const findBestAvailableLanguage = (
  candidates: readonly string[],
  locales = getLocales(),
): Language | undefined => {
  for (const { languageTag, isRTL } of locales) {
    const match = candidates.find(
      (candidate) => languageAndScript(candidate) === languageAndScript(languageTag),
    )
    if (match) return { languageTag: match, isRTL }
  }
}

/**
 * The variants of a language that the user prefers, such as "en-GB" for "en". They differ in how dates
 * are written.
 */
export const getVariants = (languageTag: string): string[] =>
  getLocales()
    .map((locale) => locale.languageTag)
    .filter((variant) => languageAndScript(variant) === languageAndScript(languageTag))

export const onLocalesChanged = (listener: () => void): void =>
  globalThis.addEventListener?.("languagechange", listener)

const languageAndScript = (languageTag: string) => {
  const { language, script } = new Intl.Locale(languageTag).maximize()
  return `${language}-${script}`
}

const RIGHT_TO_LEFT_SCRIPTS = ["Adlm", "Arab", "Hebr", "Nkoo", "Rohg", "Syrc", "Thaa"]

const EURO_COUNTRIES =
  "AD AT BE BG CY DE EE ES FI FR GR HR IE IT LT LU LV MC ME MT NL PT SI SK SM VA XK".split(" ")
const DOLLAR_COUNTRIES = "AS EC FM GU MH MP PA PR PW SV TC TL US VG VI".split(" ")
