import type { Contact, User } from "@/data/protocol"

type Links = {
  users: { id: string; contact: Contact }[]
  contacts: { id: string; userId: string; hasUser: true }[]
}

/**
 * Finds the users in the address book. If a contact matches several users, it belongs to the first
 * one. If a user matches several contacts, they get the name of the last one.
 */
export const linkContacts = (contacts: Iterable<Contact>, users: Iterable<User>): Links => {
  const byAddress = new Map<string | null, Contact[]>()
  for (const contact of contacts) {
    for (const address of new Set([...contact.phones, ...contact.emails])) {
      const sharing = byAddress.get(address)
      if (sharing) sharing.push(contact)
      else byAddress.set(address, [contact])
    }
  }
  const userIds = new Map<string, string>()
  const linkedUsers: Links["users"] = []
  for (const { id, recipient } of users) {
    const matches = recipient ? byAddress.get(recipient) : undefined
    if (!matches) continue
    linkedUsers.push({ id, contact: matches.at(-1)! })
    for (const contact of matches) if (!userIds.has(contact.id)) userIds.set(contact.id, id)
  }
  return {
    users: linkedUsers,
    contacts: Array.from(userIds, ([id, userId]) => ({ id, userId, hasUser: true })),
  }
}
