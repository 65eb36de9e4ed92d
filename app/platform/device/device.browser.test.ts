/*
 * Needs a real page: the device id goes through the browser's storage, the text size is measured
 * on an element, and the status bar's colour is a meta tag in the head.
 */
import { expect, test } from "vitest"
import { SecureStorage } from "@/platform/storage"
import { getFontScale, pushStatusBarColor, readUniqueDeviceId } from "."

test("concurrent calls get the same device id, which is kept", async () => {
  // Without a stored id, both calls below compete to create one.
  await SecureStorage.removeItem("uniqueDeviceId")
  const [first, second] = await Promise.all([readUniqueDeviceId(), readUniqueDeviceId()])
  expect(first).toMatch(/^[0-9a-f]{64}$/)
  expect(second).toBe(first)
  expect(await readUniqueDeviceId()).toBe(first)
})

test("normal text size is 1", () => expect(getFontScale()).toBe(1))

test("the status bar shows the latest colour that hasn't been removed", () => {
  const shown = () => document.querySelector<HTMLMetaElement>("meta[name=theme-color]")?.content
  const removeRed = pushStatusBarColor("red")
  const removeBlue = pushStatusBarColor("blue")
  removeRed()
  expect(shown()).toBe("blue")
  removeBlue()
  // The second call finds its entry gone and must not remove another.
  removeBlue()
  expect(shown()).toBe("")
})
