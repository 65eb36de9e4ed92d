import type { Contact } from "@/data/protocol"
import type { CountryCode } from "@/foundation"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"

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

/** The device's address book, and who of it is a user of the service. */
export class ContactsMethods {
  getViewerCountryCode(this: Api): CountryCode | undefined {
    throw new Error("not built")
  }
  async readContacts(this: Api, _entry: { phone?: string } = {}): Promise<ReadContact[]> {
    throw new Error("not built")
  }
  getContact(this: Api, _contact: { id?: string | null }): ReaderPair<Contact> {
    throw new Error("not built")
  }
  getContacts(this: Api): ReaderPair<Results<Contact>> {
    throw new Error("not built")
  }
  applyContacts(this: Api, _users: { ids?: readonly string[] } = {}): void {
    throw new Error("not built")
  }
  searchContacts(
    this: Api,
    _search: { searchValue: string; hasUser?: boolean },
  ): ReaderPair<Results<Contact>> {
    throw new Error("not built")
  }
}
