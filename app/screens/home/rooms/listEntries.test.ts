/*
 * Checks the order, the filtering and the keys of the entries on one small set of data.
 */
import { expect, test } from "vitest"
import { keyOf, listEntries } from "./listEntries"

const entry = (id: string, values: object = {}) => ({
  id,
  banned: [] as string[],
  isValid: () => true,
  ...values,
})
/**
 * Room 2 has banned the viewer and room 3 isn't valid. Id 1 belongs to both a room and an
 * invitation.
 */
const all = {
  rooms: [
    entry("1"),
    entry("2", { banned: ["me"] }),
    entry("3", { isValid: () => false }),
    entry("4"),
  ],
  invitations: [entry("1")],
  viewerId: "me",
}

test("invitations come first, and rooms that are deleted or have banned the viewer are left out", () => {
  const entries = listEntries(all)
  expect(entries).toEqual([{ invitationId: "1" }, "1", "4"])
  // The keys are "invitation 1", "1" and "4".
  expect(new Set(entries.map(keyOf)).size).toBe(3)
})
