/*
 * Checks which addresses reach `window.open` and how `share` hands a picture to the share sheet.
 * Both browser functions are replaced, so nothing really opens.
 */
import { afterEach, expect, test, vi } from "vitest"
import { openAddress, share } from "."

afterEach(() => vi.restoreAllMocks())

test.each([
  ["https://a.example", true],
  ["javascript:alert(1)", false],
  ["data:text/html,<script>alert(1)</script>", false],
  ["file:///etc/hosts", false],
  ["/pages/terms", false],
])("%s opens: %s", (address, expected) => {
  const open = vi.spyOn(window, "open").mockReturnValue(null)
  expect(openAddress(address)).toBe(expected)
  expect(open).toHaveBeenCalledTimes(expected ? 1 : 0)
})

test("a picture is shared as a file at once, and closing the share sheet is no error", async () => {
  const sheet = vi.fn(async (_: ShareData) => {
    throw new DOMException("closed", "AbortError")
  })
  Object.assign(navigator, { share: sheet })
  const shared = share({ title: "Share", text: "hello", url: "data:image/png;base64,AQI=" })
  // Read before anything is awaited: the sheet must already have been called, because browsers
  // only allow it directly in a tap.
  const [{ files, ...rest }] = sheet.mock.lastCall!
  await expect(shared).resolves.toBeUndefined()
  expect(rest).toEqual({ title: "Share", text: "hello" })
  expect(files?.[0]).toMatchObject({ name: "picture.png", type: "image/png", size: 2 })
  // Deletes only the replacement on the object itself, so an inherited `share` is visible again.
  Reflect.deleteProperty(navigator, "share")
})
