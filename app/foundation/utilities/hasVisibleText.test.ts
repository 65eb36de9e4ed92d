/*
 * Checks which names would look empty.
 */
import { expect, test } from "vitest"
import { hasVisibleText } from "./hasVisibleText"

// The family emoji contains joiners, but one visible character is enough.
test.each([
  ["Chess", true],
  ["  象 ", true],
  ["24/7", true],
  ["👨‍👩‍👧", true],
  [undefined, false],
  [" \t\u00A0\u3000", false],
  ["\u200B\u200D\u2060\uFEFF", false],
  ["\u3164\u115F\u2800", false],
  ["\u0301\uFE0F", false],
])("%j has visible text: %s", (name, expected) => expect(hasVisibleText(name)).toBe(expected))
