import { expect, test } from "vitest"
import { keyOf, listEntries } from "./listEntries"

const named = (id: string, name: string | null, values: object = {}) => ({
  id,
  name,
  banned: [] as string[],
  isValid: () => true,
  ...values,
})
const all = {
  rooms: [
    named("1", "Chess"),
    named("2", "Closed to me", { banned: ["me"] }),
    named("3", "Deleted", { isValid: () => false }),
    named("4", null),
  ],
  invitations: [named("1", "ÇAY")],
  viewerId: "me",
}

test("invitations come first, and rooms that are deleted or have banned the viewer are left out", () => {
  const entries = listEntries(all)
  expect(entries).toEqual([{ invitationId: "1" }, "1", "4"])
  expect(new Set(entries.map(keyOf)).size).toBe(3)
})

test("a search compares names and ignores case", () => {
  expect(listEntries({ ...all, searchValue: "çay" })).toEqual([{ invitationId: "1" }])
  expect(listEntries({ ...all, searchValue: "ES" })).toEqual(["1"])
})
