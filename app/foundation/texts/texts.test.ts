/*
 * Checks the text tables through the index: English defaults, plurals, the fallback for topic
 * names, untouched user input and the types of the values.
 */
import { expect, test } from "vitest"
import { alerts, common, i18n, invitation, notification, user } from "./index"

test("shows English defaults before a language is active", () => {
  // The instance is shared, so activating a language earlier in this file would break the defaults
  // expected below.
  expect(i18n.locale).toBe("und")
  expect(common.ok()).toBe("Ok")
  expect(common.members({ count: 1 })).toBe("1 member")
  expect(common.members({ count: 5 })).toBe("5 members")
  expect(common.unreadMessages(2)).toBe("2 messages unread")
  expect(user.since()).toBe("Mivora user since")
  expect(alerts.invalidQRCodeMessage()).toContain("This is an invalid Mivora QR Code")
  expect(notification.identityVerificationText("Ann")).toMatch(/^Ann, /)
})

test("a topic without a name gets the general one", () => {
  // The empty title must not leave a space before "Ann", although the default begins with "{title}
  // {userName}".
  const values = { title: "", userName: "Ann", roomName: "Cooks", link: "x.y/z" }
  const invited = "Ann invites you to join topic General in a group Cooks"
  expect(invitation.topicGroupShareMessage(values).startsWith(invited)).toBe(true)
  expect(invitation.topicGroupShareMessage({ ...values, topicName: "Soup" })).toContain("Soup")
})

test("texts of users stay unchanged", () => {
  const message = "\\x41 \\\\u0041 {name} <0>b</0> # 'q'"
  expect(notification.newMessage({ userName: "Ann", message })).toBe(`Ann: ${message}`)
})

// The type checker does the work here: an expected error that doesn't occur is itself an error.
// When run, the test only needs the calls not to throw.
test("the types require the values of a text's placeholders", () => {
  // @ts-expect-error a missing value
  common.members()
  // @ts-expect-error a misspelled value
  common.members({ cuont: 1 })
  // @ts-expect-error a plural wants a number
  common.members({ count: "1" })
  // @ts-expect-error a text without values
  common.ok({ name: "x" })
  // @ts-expect-error the application's name is filled in by the text
  user.since({ 0: "x" })
})
