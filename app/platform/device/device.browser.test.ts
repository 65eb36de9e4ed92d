import { expect, test } from "vitest"
import { SecureStorage } from "@/platform/storage"
import { getFontScale, getUniqueDeviceId } from "."

test("the device keeps one id of its own, whoever asks first", async () => {
  await SecureStorage.removeItem("uniqueDeviceId")
  const [first, second] = await Promise.all([getUniqueDeviceId(), getUniqueDeviceId()])
  expect(first).toMatch(/^[0-9a-f]{64}$/)
  expect(second).toBe(first)
  expect(await getUniqueDeviceId()).toBe(first)
})

test("normal text size is 1", () => expect(getFontScale()).toBe(1))
