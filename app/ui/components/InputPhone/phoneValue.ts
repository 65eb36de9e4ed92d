import { parseDigits } from "libphonenumber-js"
import { countriesList, parsePhoneNumber } from "@/foundation"

/** The complete number is "+", `callingCode` and `phone`. */
export type PhoneInputValue = {
  /** Index of the country in `countriesList()`. */
  index: number
  /** Digits only. */
  callingCode: string
  isPhoneValid: boolean
  /** The national number. Digits only if valid, otherwise as typed. */
  phone?: string
}

/** The state of the input: the selected country and the text of the number field. */
export type PhoneEntry = { index: number; text: string }

const MAX_LENGTH = 16

/** Selects the country of the number, else `region`, else the first country. */
export const startEntry = (phone = "", region?: string): PhoneEntry => {
  const number = parsePhoneNumber(phone)
  return {
    index: Math.max(0, indexOfCountry(number?.country ?? region)),
    text: number?.nationalNumber ?? "",
  }
}

/**
 * Returns the new state after the user typed, pasted or auto-filled a text. An international number
 * also selects its country.
 */
export const readTyped = (typed: string, { index }: PhoneEntry): PhoneEntry => {
  // Removes other characters: copied numbers often contain invisible ones.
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
