/*
 * Pins down which addresses get the same preview id, and that the language always separates them.
 */
import { expect, test } from "vitest"
import { getLinkMetaId } from "./LinkMeta"

test.each([
  ["scheme and host in any case", "HTTPS://Example.com/a", "https://example.com/a", true],
  ["paths of different case", "https://example.com/A", "https://example.com/a", false],
  ["queries of different case", "https://example.com?A", "https://example.com?a", false],
])("two addresses share a preview: %s", (_, first, second, isSame) => {
  expect(getLinkMetaId(first, "en") === getLinkMetaId(second, "en")).toBe(isSame)
  expect(getLinkMetaId(first, "en")).not.toBe(getLinkMetaId(first, "de"))
})

test("non-Latin letters are encoded as UTF-8", () => {
  // `btoa` throws on characters above U+00FF, so the id has to be built from bytes. The address is
  // already lower-case, so normalizing leaves it unchanged.
  const expected = Buffer.from("https://пример.рф/:ru").toString("base64")
  expect(getLinkMetaId("https://пример.рф/", "ru")).toBe(expected)
})
