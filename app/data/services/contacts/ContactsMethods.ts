import { type Contact, Query } from "@/data/protocol"
import { type CountryCode, isHIX, Permission, PermissionType, parsePhoneNumber } from "@/foundation"
import { getAllContacts, getContactsByPhone } from "@/platform/contacts"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"
import { castContacts, type ReadContact } from "./castContacts"
import { linkContacts } from "./linkContacts"

/** The contacts in the device's address book, and the users that they belong to. */
export class ContactsMethods {
  /** The country of the viewer's phone number. */
  getViewerCountryCode(this: Api): CountryCode | undefined {
    return parsePhoneNumber(this.currentUser?.recipient ?? "")?.country
  }

  /** Reads and stores all contacts of the address book, or those with a phone number. */
  async readContacts(this: Api, { phone }: { phone?: string } = {}): Promise<ReadContact[]> {
    if (isHIX) return []
    const { db } = this
    if (!(await Permission.check(PermissionType.CONTACTS))) return []
    const entries = phone ? getContactsByPhone(phone) : getAllContacts()
    const contacts = await castContacts(entries, this.getViewerCountryCode())
    db.safeSave("Contact", contacts)
    return contacts
  }

  getContact(this: Api, { id }: { id?: string | null }): ReaderPair<Contact> {
    return id ? [this.db.getById("Contact", id)] : []
  }

  /** Users of the service first. */
  getContacts(this: Api): ReaderPair<Results<Contact>> {
    const filter = "userId != $0 SORT(hasUser DESC, name ASC)"
    return [this.db.getCollection("Contact").filtered(filter, this.currentUser?.id ?? "")]
  }

  /** Links the contacts to the users with the same phone numbers or e-mail addresses. */
  applyContacts(this: Api, { ids }: { ids?: readonly string[] } = {}): void {
    const { db } = this
    const known = db.getCollection("User")
    const users = ids ? known.filtered(Query.OR("id", ids)) : known
    if (!users.length) return
    const links = linkContacts(db.getCollection("Contact"), users)
    if (links.users.length) db.safeSave("User", links.users)
    if (links.contacts.length) db.safeSave("Contact", links.contacts)
  }

  searchContacts(
    this: Api,
    { searchValue, hasUser = false }: { searchValue: string; hasUser?: boolean },
  ): ReaderPair<Results<Contact>> {
    const others = Query.AND("userId", [this.currentUser?.id ?? ""], "!=")
    return [
      this.db.fullTextSearch({
        collection: "Contact",
        fieldNames: ["name"],
        searchValue,
        additionalQuery: `AND ${others} AND hasUser == ${hasUser} SORT(name ASC)`,
      }),
    ]
  }
}
