import { type CountryCode, isSupportedCountry, parsePhoneNumberFromString } from "libphonenumber-js"
import { getCountry } from "@/platform/locale"

export type { CountryCode } from "libphonenumber-js"

/** "+15551234567"; a text that is no phone number stays as it is. */
export const phoneNumberToInternationalFormat = (
  text: string,
  region: string | undefined = getCountry(),
): string => parsePhoneNumber(text, region)?.number ?? text

/** The whole text must be the number. */
export const parsePhoneNumber = (text: string, region?: string) =>
  parsePhoneNumberFromString(text, {
    defaultCountry: isCountryCode(region) ? region : undefined,
    extract: false,
  })

const isCountryCode = (region?: string): region is CountryCode =>
  region !== undefined && isSupportedCountry(region)
