import { type CountryCode, getCountryCallingCode } from "libphonenumber-js"
import { STATES_USA, SUPPORTED_COUNTRIES } from "../constants/regions"

export type Country = {
  /** Two letters, ISO 3166-1. */
  value: string
  label: string
  /** Only digits, without "+". */
  callingCode: string
}

/** The countries to choose from, sorted by their English names. */
export const countriesList = once((): readonly Country[] => {
  const names = new Intl.DisplayNames("en", { type: "region" })
  return SUPPORTED_COUNTRIES.map((value) => ({
    value,
    label: names.of(value) ?? value,
    callingCode: getCountryCallingCode(value as CountryCode),
  })).sort((one, other) => one.label.localeCompare(other.label, "en"))
})

/** The same countries with labels like "Austria (+43)". */
export const countriesListWithCodeLabel = once((): readonly Country[] =>
  countriesList().map((country) => ({
    ...country,
    label: `${country.label} (+${country.callingCode})`,
  })),
)

export const statesUSAList = once(() => STATES_USA.map((code) => ({ label: code, value: code })))

/** Creates the value at the first call, so that it doesn't slow down the start of the client. */
function once<T>(make: () => T): () => T {
  let value: T | undefined
  return () => {
    value ??= make()
    return value
  }
}
