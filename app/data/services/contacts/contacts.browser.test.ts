/*
 * Checks how entries of the address book become contacts and are linked to users, with a mocked
 * address book in place of the device's. `share` sets the entries, `readContacts` stores them, and
 * links are made by `syncUsersAndContacts` or when users are saved. Entries therefore have to be
 * read before the users that should be linked on saving.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import type { Contact, User } from "@/data/protocol"
import * as addressBook from "@/platform/contacts"
import type { Api } from "../Api"
import { openSession } from "../testSession"
import { linkContacts } from "./linkContacts"

// Vitest moves this call above the imports, so the services get these functions too.
vi.mock("@/platform/contacts", () => ({
  checkContactsPermission: vi.fn(),
  requestContactsPermission: vi.fn(),
  getAllContacts: vi.fn(() => []),
  getContactsByPhone: vi.fn(() => []),
}))

let api: Api

beforeEach(async () => {
  api = (await openSession()).api
})
afterEach(async () => {
  vi.restoreAllMocks()
  await api.destroySession(false)
})

const share = (entries: [name: string, family: string, phone: string, email?: string][]) => {
  vi.mocked(addressBook.checkContactsPermission).mockResolvedValue("granted")
  vi.mocked(addressBook.getAllContacts).mockReturnValue(
    entries.map(([givenName, familyName, number, email]) => ({
      recordID: `${givenName} ${number}`,
      givenName,
      familyName,
      phoneNumbers: [{ number }],
      emailAddresses: email ? [{ email }] : [],
    })),
  )
}
const names = (contacts?: Iterable<{ name: string | null }>) =>
  Array.from(contacts ?? [], ({ name }) => name)

test("contacts are linked to users, who are shown with their names in the address book", async () => {
  const { api: other, account } = await openSession()
  // For example, +358401234567 becomes 0401234567. Reading has to add the country code of the
  // viewer's own number again, or no user would match.
  const nationalNumber = account.phone.replace("+358", "0")
  share([
    ["Zoe", "", nationalNumber],
    ["Adam", "Young", "+4915112345678", "adam@x.y"],
    ["Eve", "", "no number"],
    ["", "", "+4915112345679"],
    ["Me", "", api.currentUser!.recipient],
  ])
  // Eve is dropped for lack of a valid number, and the fourth entry because it has no name. The
  // viewer's own entry is stored, but `getContacts` leaves it out.
  expect(names(await api.readContacts())).toEqual(["Zoe", "Adam Young", "Me"])
  await api.syncUsersAndContacts()

  const user = api.db.getById("User", other.currentUser!.id)!
  expect([user.name, user.visibleAs]).toEqual(["Ann", "Zoe"])
  expect(names(api.getContacts()[0])).toEqual(["Zoe", "Adam Young"])
  // The letter occurs in both Young and Zoe, so only `hasUser` separates the two results.
  expect(names(api.searchContacts({ searchValue: "O" })[0])).toEqual(["Adam Young"])
  expect(names(api.searchContacts({ searchValue: "O", hasUser: true })[0])).toEqual(["Zoe"])

  // Users who join the service later are linked when they are stored.
  api.db.save("User", { id: "adam", created: user.created, recipient: "adam@x.y" })
  expect(api.db.getById("User", "adam")!.visibleAs).toBe("Adam Young")
  await other.destroySession(false)
})

test("without permission the list is empty", async () => {
  vi.mocked(addressBook.checkContactsPermission).mockResolvedValue("blocked")
  expect(await api.readContacts()).toEqual([])
})

test("the user is asked for contacts only when they want to share them", async () => {
  vi.mocked(addressBook.checkContactsPermission).mockResolvedValue("denied")
  api.setAppReady(true)
  await api.syncUsersAndContacts({ mayAsk: false })
  expect(addressBook.requestContactsPermission).not.toHaveBeenCalled()
  await api.syncUsersAndContacts()
  expect(addressBook.requestContactsPermission).toHaveBeenCalledOnce()
})

test("many new users are linked to the contacts at once, and each contact is read once", async () => {
  const phone = (index: number) => `+49151${10_000_000 + index}`
  // Contacts get every fifth number: contact 99 has the number of index 495, and so belongs to
  // user 495.
  share(Array.from({ length: 100 }, (_, index) => [`Contact ${index}`, "", phone(index * 5)]))
  await api.readContacts()
  const users = Array.from({ length: 500 }, (_, index) => ({
    id: `user ${index}`,
    created: new Date(),
    recipient: phone(index),
  }))
  const applyContacts = vi.spyOn(api, "applyContacts")
  api.db.save("User", users)
  expect(applyContacts).toHaveBeenCalledOnce()
  expect(api.db.getById("User", "user 495")!.visibleAs).toBe("Contact 99")

  let reads = 0
  const contacts = users.map(({ id, recipient }) => ({
    id,
    emails: [],
    // Counts how often the numbers of a contact are read. Comparing each user with each contact
    // could take up to 250,000 reads instead of 500.
    get phones() {
      reads++
      return [recipient]
    },
  }))
  const links = linkContacts(contacts as unknown as Contact[], users as User[])
  expect(links.users).toHaveLength(500)
  expect(reads).toBe(500)
})
