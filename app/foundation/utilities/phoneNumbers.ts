import { type CountryCode, isSupportedCountry, parsePhoneNumberFromString } from "libphonenumber-js"
import { getCountry } from "@/platform/locale"

export type { CountryCode } from "libphonenumber-js"

/** For instance "+15551234567". Returns text that isn't a phone number unchanged. */
export const phoneNumberToInternationalFormat = (
  text: string,
  region: string | undefined = getCountry(),
): string => parsePhoneNumber(text, region)?.number ?? text

/** Only accepts texts that consist of nothing but the number. */
export const parsePhoneNumber = (text: string, region?: string) =>
  parsePhoneNumberFromString(text, {
    defaultCountry: isCountryCode(region) ? region : undefined,
    extract: false,
  })

const isCountryCode = (region?: string): region is CountryCode =>
  region !== undefined && isSupportedCountry(region)
