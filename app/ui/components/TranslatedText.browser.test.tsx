/*
 * Renders two catalog texts in a plain React root and reads the marked parts back by their test
 * ids.
 */
import { createRoot } from "react-dom/client"
import { Text } from "react-native"
import { expect, test } from "vitest"
import { Localization } from "@/foundation"
import { TranslatedText } from "./TranslatedText"

test("renders marked parts in their elements, and doesn't interpret marks in user input", async () => {
  // The expected strings are English, so the locale is set before anything renders.
  await Localization.setLocale("en")
  const page = document.body.appendChild(document.createElement("div"))
  createRoot(page).render(
    <>
      <TranslatedText
        id="rooms.info.link.description"
        components={{ 0: <Text testID="allowed" />, 1: <Text testID="length" /> }}
      />
      <TranslatedText
        id="member.header.username"
        values={{ userName: "<0>Ann</0> & \\u0041" }}
        components={{ 0: <Text testID="name" /> }}
      />
    </>,
  )
  await expect.poll(() => page.textContent).toContain("Minimum length is 6 characters")
  const shown = (testID: string) => page.querySelector(`[data-testid=${testID}]`)?.textContent
  expect(shown("allowed")).toBe("a-z, 0-9 and underscores")
  expect(shown("length")).toBe("6")
  // The "<" of the name is hidden while marks are parsed and then restored, and the escape
  // sequence stays as typed.
  expect(shown("name")).toBe("<0>Ann</0> & \\u0041")
})
