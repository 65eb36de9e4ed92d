/*
 * Checks that the encoding and decoding of share payloads undo each other, and that unusable input
 * gives an empty list.
 */
import { expect, test } from "vitest"
import { readSharePayload, writeSharePayload } from "./sharePayload"

test("texts in any language survive the way through a link", () => {
  // The `%` of `%u0041` is itself escaped to `%25`, so the text doesn't come back as "A".
  const items = [{ type: "text/plain", value: 'Ähm 🥕 €5 "50 %" %u0041\n?a=b&c#d/../~' }]
  const payload = writeSharePayload(items)
  expect(payload).toMatch(/^[\w%]+$/)
  expect(readSharePayload(payload)).toEqual(items)
  // As the router passes it on.
  expect(readSharePayload(decodeURIComponent(payload))).toEqual(items)
  expect(writeSharePayload([{ type: "text", value: "é€" }])).toBe(
    encodeURIComponent(btoa(escape('[{"type":"text","value":"é€"}]'))),
  )
})

test.each([undefined, "", "%", "nothing", btoa("{}"), btoa('[{"type":"media"},null]')])(
  "%s holds nothing",
  (data) => expect(readSharePayload(data)).toEqual([]),
)
