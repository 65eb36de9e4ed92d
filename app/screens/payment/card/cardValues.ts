import { allCountriesList, common } from "@/foundation"
import { getCountry } from "@/platform/locale"
import { type CardNumberCheck, cardChecks, type PaymentParams } from "@/platform/payments"
import { texts } from "./texts"

/** What the user has typed in. It stays in memory, and only the card provider gets it. */
export type CardValues = {
  /** In groups, as on the card. */
  number: string
  numberCheck?: CardNumberCheck
  /** MM/YY */
  expiry: string
  securityCode: string
  name: string
  /** Two letters, ISO 3166-1. */
  country?: string
  zipCode: string
}

export type CardErrors = { card?: string; date?: string; cvv?: string; zipCode?: string }

export const startCard = (country = getCountry() ?? "US"): CardValues => ({
  number: "",
  expiry: "",
  securityCode: "",
  name: "",
  country: allCountriesList().find(({ value }) => value === country)?.value,
  zipCode: "",
})

/** Returns nothing if the number is longer than numbers of this brand can be. */
export const changeNumber = (
  typed: string,
): Required<Pick<CardValues, "number" | "numberCheck">> | undefined => {
  const digits = typed.replace(/\W/g, "")
  const numberCheck = cardChecks.number(typed)
  const { lengths, gaps } = numberCheck.card ?? { lengths: [16], gaps: [4, 8, 12] }
  if (digits.length > Math.max(...lengths)) return undefined
  const grouped = Array.from(digits, (digit, at) => (gaps.includes(at) ? ` ${digit}` : digit))
  return { number: grouped.join(""), numberCheck }
}

/** Puts in the slash, but only while typing, so that it can be deleted. */
export const changeExpiry = (typed: string, previous: string): string => {
  if (typed.length <= previous.length) return typed
  // Some browsers fill in "12 / 2040" from a stored card.
  const short = typed.replace(/^(\d\d) *\/? *20(\d\d)$/, "$1/$2")
  return short.replace(/^(\d\d)(\d)/, "$1/$2").slice(0, "MM/YY".length)
}

export const getCodeLength = ({ numberCheck }: CardValues): number =>
  numberCheck?.card?.code.size ?? 3

/** The title of the field for the zip code. Only these countries have the field. */
export const getZipTitle = ({ country = "" }: CardValues): string | undefined =>
  ZIP_TITLES[country]?.()

const ZIP_TITLES: Record<string, () => string> = {
  US: common.zipCode,
  UM: common.zipCode,
  CA: common.postalCode,
  GB: common.postalCode,
  IE: common.postalCode,
}

/** Whether everything is filled in. `findErrors` looks closer. */
export const isComplete = (values: CardValues): boolean => {
  const { numberCheck, securityCode, expiry, zipCode } = values
  return (
    Boolean(numberCheck?.isPotentiallyValid && numberCheck.card) &&
    securityCode.length === getCodeLength(values) &&
    expiry.length === 5 &&
    (!getZipTitle(values) || zipCode.length >= getCodeLength(values))
  )
}

export const findErrors = (values: CardValues): CardErrors => {
  const { number, expiry, securityCode, zipCode } = values
  const isCodeValid = cardChecks.securityCode(securityCode, getCodeLength(values)).isValid
  const isZipValid = !getZipTitle(values) || cardChecks.postalCode(zipCode).isValid
  return {
    ...(!cardChecks.number(number).isValid && { card: texts.cardError() }),
    ...(!cardChecks.expiry(expiry).isValid && { date: texts.dateError() }),
    ...(!isCodeValid && { cvv: texts.cvvError() }),
    ...(!isZipValid && { zipCode: common.required() }),
  }
}

export const toPaymentParams = (values: CardValues): PaymentParams => {
  const { number, expiry, securityCode: cvc, name, country, zipCode } = values
  const { month, year } = cardChecks.expiry(expiry)
  return {
    card: { number, cvc, expMonth: Number(month), expYear: Number(year) },
    billingDetails: {
      name: name || undefined,
      address: { country, postalCode: getZipTitle(values) && zipCode },
    },
  }
}
