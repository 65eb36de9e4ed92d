import { ContactsDatabaseJSONSchema, castInSlices } from "@/data/protocol"
import type { CountryCode } from "@/foundation"
import type { AddressBookEntry } from "@/platform/contacts"

/** A contact that has a name and a phone number. */
export type ReadContact = {
  id: string
  name: string
  givenName?: string | null
  familyName?: string | null
  avatar?: string | null
  /** In international form. */
  phones: string[]
  emails: string[]
}

/** Phone numbers without a country code get the one of the given country. */
export const castContacts = async (
  entries: readonly AddressBookEntry[],
  countryCode?: CountryCode,
): Promise<ReadContact[]> => {
  const contacts = await castInSlices(ContactsDatabaseJSONSchema, entries, {
    dropUndeclared: true,
    context: { countryCode },
  })
  return (contacts ?? [])
    .map((contact) => ({
      ...contact,
      name: [contact.givenName, contact.familyName].filter(Boolean).join(" "),
      phones: (contact.phones ?? []).filter((phone) => INTERNATIONAL.test(phone)),
      emails: contact.emails ?? [],
    }))
    .filter(({ name, phones }) => name && phones.length)
}

/** Numbers that can't be converted to this form stay as they were typed. */
const INTERNATIONAL = /^\+\d+$/
