import { lazy, object, string } from "yup"
import type { ShippingAddress } from "@/data/protocol"
import { allCountriesList, common, errors, isEmail } from "@/foundation"
import { getCountry } from "@/platform/locale"

/** An empty address in the country of the device. */
export const createAddress = (own = getCountry() ?? "US"): ShippingAddress => ({
  streetAddress: "",
  apartment: "",
  city: "",
  state: "",
  zipCode: "",
  phone: "",
  email: "",
  country: allCountriesList().some(({ value }) => value === own) ? own : "",
})

const optional = string().trim().defined()
const required = optional.min(2, () => common.required())

export const addressSchema = lazy(({ country }: ShippingAddress) =>
  object({
    streetAddress: required,
    apartment: optional,
    city: required,
    state: WITH_STATES.includes(country) ? required : optional,
    zipCode: WITHOUT_ZIP_CODES.includes(country) ? optional : required,
    country: required,
    phone: optional,
    email: optional.test(
      "email",
      () => errors.notValid(),
      (text) => !text || isEmail(text),
    ),
  }),
)

/** Sellers get the country's name in English, because they may not speak the buyer's language. */
export const nameCountry = (address: ShippingAddress): ShippingAddress => {
  const { label } = allCountriesList("en").find(({ value }) => value === address.country)!
  return { ...address, country: label }
}

/** The address as lines of text. */
export const describeAddress = (address: ShippingAddress): string => {
  const { streetAddress, apartment, city, state, country, phone, email } = address
  const place = [streetAddress, apartment, city, state, country].filter(Boolean).join(", ")
  return [place, phone, email].filter(Boolean).join("\n")
}

/** Countries whose postal addresses name a state, province or region. */
const WITH_STATES =
  "AE AM AR AS AU BB BR BS BY CA CL CN CO CR CU CV EG ES FM HK HN ID IE IN IQ IR IT JM JP KI KN KP KR KY KZ MH MN MP MX MY MZ NG NI NR PA PE PF PG PH PW RO RU SC SO SR SV TH TR TV TW UA UM US UY UZ VE VI VN"

/** Countries that have no zip codes, or where the post doesn't need them. */
const WITHOUT_ZIP_CODES =
  "AE AG AO AQ AW BF BI BJ BO BQ BS BV BW BZ CD CF CG CI CK CM CW DJ DM ER FJ GA GD GH GM GQ GY HK JM KI KM KN LC LY ML MO MR MS MW NR NU PA PS QA RW SB SC SL SR SS ST SX SY TD TF TG TK TL TO TT TV UG VU WS YE ZW"
