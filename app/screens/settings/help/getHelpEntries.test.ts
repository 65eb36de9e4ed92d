/*
 * Checks which help entries each edition and type of user gets, and in what order.
 */
import { expect, test } from "vitest"
import { AppProvider, UserType } from "@/foundation"
import { getHelpEntries } from "./getHelpEntries"

const { PELNO, YULP, HIX } = AppProvider

// The first column only completes the test's name.
test.each([
  ["Pelno", PELNO, UserType.USER, "onboarding faq terms privacy"],
  ["a doctor", YULP, UserType.DOCTOR, "onboarding faq terms privacy baa chat"],
  ["a patient", YULP, UserType.PATIENT, "faq terms privacy baa chat"],
  ["Hix", HIX, UserType.USER, "faq terms privacy"],
])("the help for %s", (_, edition, viewerType, expected) => {
  // Edition and FAQ flag are passed explicitly, so the result does not depend on the configuration
  // that the defaults read. Joining the entries makes their order count too.
  expect(getHelpEntries(viewerType, edition, true).join(" ")).toBe(expected)
})
