import { type CountryCode, getCountryCallingCode } from "libphonenumber-js"
import { STATES_USA, SUPPORTED_COUNTRIES } from "../constants/regions"
import { Localization } from "../localization/Localization"

export type Country = {
  /** Two letters, ISO 3166-1. */
  value: string
  label: string
  /** Only digits, without "+". */
  callingCode: string
}

/** The countries to choose from, sorted by their names in the language. */
export const countriesList = perLanguage((language): readonly Country[] => {
  const names = new Intl.DisplayNames([language, "en"], { type: "region" })
  return SUPPORTED_COUNTRIES.map((value) => ({
    value,
    label: names.of(value) ?? value,
    callingCode: getCountryCallingCode(value as CountryCode),
  })).sort((one, other) => one.label.localeCompare(other.label, language))
})

/** The same countries with labels like "Austria (+43)". */
export const countriesListWithCodeLabel = perLanguage((language): readonly Country[] =>
  countriesList(language).map((country) => ({
    ...country,
    label: `${country.label} (+${country.callingCode})`,
  })),
)

export const statesUSAList = () => states

const states = STATES_USA.map((code) => ({ label: code, value: code }))

/** Makes the list for a language when it is first needed. The default is the user's language. */
function perLanguage<T>(make: (language: string) => T): (language?: string) => T {
  const lists = new Map<string, T>()
  return (language = Localization.getLocale()) => {
    const list = lists.get(language) ?? make(language)
    lists.set(language, list)
    return list
  }
}
