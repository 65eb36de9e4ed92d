import type { User } from "@/data/protocol"
import { parsePhoneNumber } from "@/foundation"

/**
 * How the profile shows what the user signs in with. Strangers see only the calling code of a phone
 * number, unless its owner allows more.
 */
export const describeRecipient = (
  { recipient, contact, numberAvailability }: Person,
  isOwn: boolean,
): { text: string; isPhone: boolean } => {
  const number = parsePhoneNumber(recipient)
  if (!number?.isValid()) return { text: recipient, isPhone: false }
  const isVisible = isOwn || numberAvailability || Boolean(contact)
  const { countryCallingCode, nationalNumber } = number
  const masked = `+${countryCallingCode}${"*".repeat(nationalNumber.length)}`
  return { text: isVisible ? recipient : masked, isPhone: true }
}

type Person = Pick<User, "recipient" | "numberAvailability"> & { contact?: unknown }
