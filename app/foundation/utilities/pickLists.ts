import { type CountryCode, getCountryCallingCode } from "libphonenumber-js"
import { STATES_USA, SUPPORTED_COUNTRIES } from "../constants/regions"

export type Country = {
  /** Two letters, ISO 3166-1. */
  value: string
  label: string
  /** Digits alone. */
  callingCode: string
}

/** The countries to choose from, by their English names. */
export const countriesList = once((): readonly Country[] => {
  const names = new Intl.DisplayNames("en", { type: "region" })
  return SUPPORTED_COUNTRIES.map((value) => ({
    value,
    label: names.of(value) ?? value,
    callingCode: getCountryCallingCode(value as CountryCode),
  })).sort((one, other) => one.label.localeCompare(other.label, "en"))
})

/** The same with labels like "Austria (+43)". */
export const countriesListWithCodeLabel = once((): readonly Country[] =>
  countriesList().map((country) => ({
    ...country,
    label: `${country.label} (+${country.callingCode})`,
  })),
)

export const statesUSAList = once(() => STATES_USA.map((code) => ({ label: code, value: code })))

/** Made when first asked for, so that starting the client doesn't wait for them. */
function once<T>(make: () => T): () => T {
  let made: T | undefined
  return () => {
    made ??= make()
    return made
  }
}
