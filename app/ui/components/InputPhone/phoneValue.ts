import { parseDigits } from "libphonenumber-js"
import { countriesList, parsePhoneNumber } from "@/foundation"

/** The complete number is "+", `callingCode` and `phone`. */
export type PhoneInputValue = {
  /** Two letters, ISO 3166-1. */
  country: string
  /** Digits only. */
  callingCode: string
  isPhoneValid: boolean
  /** The national number. Digits only if valid, otherwise as typed. */
  phone?: string
}

/** The state of the input: the selected country and the text of the number field. */
export type PhoneEntry = { country: string; text: string }

const MAX_LENGTH = 16

/** Selects the country of the number, else `region`, else the first country. */
export const startEntry = (phone = "", region?: string): PhoneEntry => {
  const number = parsePhoneNumber(phone)
  return {
    country: (findCountry(number?.country ?? region) ?? countriesList()[0]!).value,
    text: number?.nationalNumber ?? "",
  }
}

/**
 * Returns the new state after the user typed, pasted or auto-filled a text. An international number
 * also selects its country.
 */
export const readTyped = (typed: string, { country }: PhoneEntry): PhoneEntry => {
  // Removes other characters: copied numbers often contain invisible ones.
  const text = typed.replace(/\p{Nd}/gu, parseDigits).replace(/[^\d\s+()./-]/g, "")
  const number = /^\s*(\+|00)/.test(text)
    ? parsePhoneNumber(text.replace(/^\s*00/, "+"))
    : undefined
  if (number?.isValid() && findCountry(number.country))
    return { country: number.country!, text: number.nationalNumber }
  const short = text.length > MAX_LENGTH ? text.replace(/\D/g, "").slice(0, MAX_LENGTH) : text
  return { country, text: short }
}

export const toValue = ({ country, text }: PhoneEntry): PhoneInputValue => {
  const callingCode = findCountry(country)?.callingCode ?? ""
  const number = text ? parsePhoneNumber(`+${callingCode}${text}`) : undefined
  return number?.isValid()
    ? { country, callingCode, isPhoneValid: true, phone: number.nationalNumber }
    : { country, callingCode, isPhoneValid: false, phone: text || undefined }
}

const findCountry = (country?: string) => countriesList().find(({ value }) => value === country)
