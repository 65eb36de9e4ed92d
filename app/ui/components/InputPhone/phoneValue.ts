import { parseDigits } from "libphonenumber-js"
import { countriesList, parsePhoneNumber } from "@/foundation"

/** "+", `callingCode` and `phone` together are the number. */
export type PhoneInputValue = {
  /** Of the country in the list to choose from. */
  index: number
  /** Digits alone. */
  callingCode: string
  isPhoneValid: boolean
  /** The number within the country: as typed, or digits alone once it is valid. */
  phone?: string
}

/** What the user sees: a country, and a text in the number's field. */
export type PhoneEntry = { index: number; text: string }

const MAX_LENGTH = 16

/** The country is that of the number, else `region`, else the first. */
export const startEntry = (phone = "", region?: string): PhoneEntry => {
  const number = parsePhoneNumber(phone)
  return {
    index: Math.max(0, indexOfCountry(number?.country ?? region)),
    text: number?.nationalNumber ?? "",
  }
}

/**
 * What a typed, pasted or filled in text makes of the entry. A whole international number brings its
 * country along.
 */
export const readTyped = (typed: string, { index }: PhoneEntry): PhoneEntry => {
  // Copied numbers often have invisible marks around them.
  const text = typed.replace(/\p{Nd}/gu, parseDigits).replace(/[^\d\s+()./-]/g, "")
  const number = /^\s*(\+|00)/.test(text)
    ? parsePhoneNumber(text.replace(/^\s*00/, "+"))
    : undefined
  if (number?.isValid() && indexOfCountry(number.country) >= 0) {
    return { index: indexOfCountry(number.country), text: number.nationalNumber }
  }
  const short = text.length > MAX_LENGTH ? text.replace(/\D/g, "").slice(0, MAX_LENGTH) : text
  return { index, text: short }
}

export const toValue = ({ index, text }: PhoneEntry): PhoneInputValue => {
  const callingCode = countriesList()[index]?.callingCode ?? ""
  const number = text ? parsePhoneNumber(`+${callingCode}${text}`) : undefined
  return number?.isValid()
    ? { index, callingCode, isPhoneValid: true, phone: number.nationalNumber }
    : { index, callingCode, isPhoneValid: false, phone: text || undefined }
}

const indexOfCountry = (country?: string) =>
  countriesList().findIndex(({ value }) => value === country)
