/*
 * Takes the contact picker through one sequence of states: missing, present without a tap, then
 * opened by a tap. The steps can't be reordered, because the module remembers both the single
 * request and the shared entries.
 */
import { expect, test, vi } from "vitest"
import {
  checkContactsPermission,
  getAllContacts,
  getContactsByPhone,
  requestContactsPermission,
} from "."

test("the contacts that the user picks in answer to a tap can be read", async () => {
  expect(await requestContactsPermission()).toBe("blocked")

  const select = vi.fn(async () => [
    { name: ["Ann Smith"], tel: ["040 123 4567"], email: ["ann@x.y"] },
    { name: ["Office"], tel: [] },
  ])
  const contacts = { getProperties: async () => ["name", "tel", "email"], select }
  Object.defineProperty(navigator, "contacts", { value: contacts })
  // Without a tap the request returns before it counts as asked, so the next one can still open
  // the picker.
  const tapped = vi.spyOn(navigator.userActivation, "isActive", "get").mockReturnValue(false)
  expect(await requestContactsPermission()).toBe("denied")
  tapped.mockReturnValue(true)
  expect(await requestContactsPermission()).toBe("granted")
  expect(await checkContactsPermission()).toBe("granted")
  expect(select.mock.calls).toEqual([[["name", "tel", "email"], { multiple: true }]])

  expect(getAllContacts()).toHaveLength(2)
  const [ann] = getContactsByPhone("+358401234567")
  expect(ann).toMatchObject({ givenName: "Ann Smith", phoneNumbers: [{ number: "040 123 4567" }] })
  // Only the last digit differs. The number above matched because 401234567, without its leading
  // zero, ends 358401234567.
  expect(getContactsByPhone("+358401234568")).toEqual([])
})
