import { type CountryCode, getCountryCallingCode } from "libphonenumber-js"
import { COUNTRIES, STATES_USA, SUPPORTED_COUNTRIES } from "../constants/regions"
import { Localization } from "../localization/Localization"

type Country = {
  /** Two letters, ISO 3166-1. */
  value: string
  label: string
}

/** Every country, for addresses and cards. Sorted by name in the language. */
export const allCountriesList = perLanguage((language) => nameCountries(COUNTRIES, language))

/** The countries with which users can sign in. The calling codes are digits without "+". */
export const countriesList = perLanguage((language) =>
  nameCountries(SUPPORTED_COUNTRIES, language).map((country) => ({
    ...country,
    callingCode: String(getCountryCallingCode(country.value as CountryCode)),
  })),
)

/** The same countries with labels like "Austria (+43)". */
export const countriesListWithCodeLabel = perLanguage((language) =>
  countriesList(language).map((country) => ({
    ...country,
    label: `${country.label} (+${country.callingCode})`,
  })),
)

export const statesUSAList = () => states

const states = STATES_USA.map((code) => ({ label: code, value: code }))

function nameCountries(codes: readonly string[], language: string): Country[] {
  const names = new Intl.DisplayNames([language, "en"], { type: "region" })
  return codes
    .map((value) => ({ value, label: names.of(value) ?? value }))
    .sort((one, other) => one.label.localeCompare(other.label, language))
}

/** Makes the list for a language when it is first needed. The default is the user's language. */
function perLanguage<T>(make: (language: string) => T): (language?: string) => T {
  const lists = new Map<string, T>()
  return (language = Localization.getLocale()) => {
    const list = lists.get(language) ?? make(language)
    lists.set(language, list)
    return list
  }
}
