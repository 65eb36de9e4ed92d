import type { Contact, User } from "@/data/protocol"
import { SYSTEM_USER_TYPES } from "@/foundation"
import { searchPeople } from "../searchPeople"

/** Somebody to choose: a user, a contact of the address book, or a phone number that was typed. */
export type Candidate = { id: string; userId?: string; contactId?: string; phone?: string }

/** Finds users and contacts who can be chosen. A contact with an account is listed as a user. */
export const listCandidates = ({
  users,
  contacts,
  searchText,
  phone,
  excluded,
  invited,
}: Situation): { users: Candidate[]; contacts: Candidate[] } => {
  const isInvited = (address: string | null) => address !== null && invited.has(address)
  const named = new Set<{ id: string }>(searchPeople(users, searchText))
  const foundUsers = users
    .filter(
      (user) =>
        (named.has(user) || (phone && user.recipient === phone)) &&
        !excluded.has(user.id) &&
        !SYSTEM_USER_TYPES.includes(user.type) &&
        !isInvited(user.recipient),
    )
    .map(({ id, name, contact }) => ({
      sortName: ((contact ?? { name }).name ?? "").toLowerCase(),
      candidate: { id: contact?.id ?? id, userId: id, contactId: contact?.id },
    }))
    .sort((one, other) => (one.sortName < other.sortName ? -1 : +(one.sortName > other.sortName)))
  const wanted = searchText.toLowerCase()
  const foundContacts = contacts.filter(
    ({ name, phones, emails, hasUser }) =>
      !hasUser &&
      (name?.toLowerCase().includes(wanted) || (phone && phones.includes(phone))) &&
      ![...phones, ...emails].some(isInvited),
  )
  return {
    users: foundUsers.map(({ candidate }) => candidate),
    contacts: foundContacts.map(({ id }) => ({ id, contactId: id })),
  }
}

type Situation = {
  users: readonly (Pick<User, "id" | "name" | "nameAlias" | "type" | "recipient"> & {
    contact?: Pick<Contact, "id" | "name"> | null
  })[]
  contacts: readonly Pick<Contact, "id" | "name" | "phones" | "emails" | "hasUser">[]
  searchText: string
  /** The phone number that the text stands for, in international form. */
  phone?: string
  /** Ids of users who can't be chosen. */
  excluded: ReadonlySet<string | null>
  /** The phone numbers and e-mail addresses that were already invited. */
  invited: ReadonlySet<string>
}
