/*
 * Checks how many tabs a type of user sees, and which rooms count as the viewer's own.
 */
import { expect, test } from "vitest"
import { RoomType, UserType } from "@/foundation"
import { isOwnRoom } from "./isOwnRoom"
import { getVisibleTabs } from "./tabs"

// The edition is passed explicitly, so the results don't depend on isYulp. A count of 3 means that
// Earnings is missing.
test.each([
  ["all users have earnings", UserType.USER, false, 4],
  ["doctors have earnings in the medical edition", UserType.DOCTOR, true, 4],
  ["patients have no earnings", UserType.PATIENT, true, 3],
])("%s", (_, type, isMedical, count) => {
  expect(getVisibleTabs(type, isMedical)).toHaveLength(count)
})

// The support room has the viewer as its creator, so only its type rules it out.
test.each([
  ["a group of the viewer", { creatorId: "1", type: RoomType.GROUP }, true],
  ["another user's group", { creatorId: "2", type: RoomType.GROUP }, false],
  ["the viewer's support room", { creatorId: "1", type: RoomType.SUPPORT }, false],
])("%s counts as own: %s", (_, room, expected) => {
  expect(isOwnRoom(room, "1")).toBe(expected)
})
