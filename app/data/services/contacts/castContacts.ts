import { ContactsDatabaseJSONSchema, castInSlices } from "@/data/protocol"
import type { CountryCode } from "@/foundation"
import type { AddressBookEntry } from "@/platform/contacts"

/** An entry of the address book with a name and a phone number. */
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

/** The country completes numbers that are written without one. */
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

/** A number that can't be read stays as it was typed. */
const INTERNATIONAL = /^\+\d+$/
