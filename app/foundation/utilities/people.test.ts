/*
 * Checks who may start a direct chat, which users have a title or a verification, and when
 * somebody counts as online. The edition is passed as an argument, so the results don't depend on
 * the configured one.
 */
import { expect, test } from "vitest"
import { getUserTitle, getVerificationStatus, isOneOnOneAllowed, isOnline } from "./people"

const doctor = { type: "DOCTOR", isVerified: true }

// Only a verified doctor in the medical edition restricts the chat. In the other cases the
// verification is false or undefined, and the viewer doesn't matter.
test.each([
  ["verified doctor, unverified viewer", doctor, { isVerified: false }, true, false],
  ["verified doctor, no viewer", doctor, undefined, true, false],
  ["verified doctor, verified viewer", doctor, { isVerified: true }, true, true],
  ["unverified doctor", { ...doctor, isVerified: false }, undefined, true, true],
  ["nobody", undefined, undefined, true, true],
  ["other editions", doctor, undefined, false, true],
])("chat of two: %s", (_, user, viewer, isMedical, expected) => {
  expect(isOneOnOneAllowed(user, viewer, isMedical)).toBe(expected)
})

test("only doctors have a title, and a verification in the medical edition", () => {
  expect([getUserTitle(doctor), getUserTitle({ type: "USER" }), getUserTitle()]).toEqual([
    "Dr.",
    "",
    "",
  ])
  expect(getVerificationStatus(doctor, true)).toBe(true)
  expect(getVerificationStatus(doctor, false)).toBeUndefined()
})

// The limit itself is excluded, so exactly five minutes is too long ago. A future time gives a
// negative distance, which is below the limit.
test.each([
  ["never", undefined, false],
  ["a minute ago", -60_000, true],
  ["five minutes ago", -300_000, false],
  ["in the future", 60_000, true],
])("seen %s", (_, distance, expected) => {
  // Without a distance, `undefined` is passed on as the time.
  expect(isOnline(distance && new Date(Date.now() + distance).toISOString())).toBe(expected)
})

test("seen at a time that can't be read", () => expect(isOnline("soon")).toBe(true))
