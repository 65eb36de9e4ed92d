/*
 * Checks that the old state is moved to the current storage and then deleted, and that a failed
 * write leaves it in place for another attempt.
 */
import { beforeEach, expect, test, vi } from "vitest"
import { Localization, SharedStorage, STORAGE_KEY_AUTH, Storage } from "@/foundation"
import { applyLegacyStateMigration } from "./legacyState"

/**
 * The values in `viewer` are JSON themselves, so a token is written with inner quotes, as
 * '"token"'.
 */
const keep = (viewer: object) => Storage.setItem("persist:viewer", JSON.stringify(viewer))

beforeEach(async () => {
  await SharedStorage.removeItem(STORAGE_KEY_AUTH)
  await Storage.clear()
  await Storage.setItem("persist:root", "{}")
})

test("the sign-in and the language of an earlier version are migrated once", async () => {
  // Without a stored viewer, nothing is migrated and nothing is deleted.
  await applyLegacyStateMigration()
  expect(await Storage.getItem("persist:root")).toBe("{}")

  // `other` is invalid JSON and must not disturb the two fields that are read.
  await keep({ token: '"token"', locale: '"fi"', other: "{" })
  await applyLegacyStateMigration()
  expect(await SharedStorage.getItem(STORAGE_KEY_AUTH)).toBe("token")
  expect(Localization.getLocale()).toBe("fi")
  expect(await Storage.getItem("persist:viewer")).toBeUndefined()
  expect(await Storage.getItem("persist:root")).toBeUndefined()
})

test("a sign-in that can't be stored is not lost", async () => {
  await keep({ token: '"token"' })
  // The write fails once, so the second run succeeds if the old state is still there.
  vi.spyOn(SharedStorage, "setItem").mockRejectedValueOnce(new Error("full"))
  await expect(applyLegacyStateMigration()).rejects.toThrow("full")
  await applyLegacyStateMigration()
  expect(await SharedStorage.getItem(STORAGE_KEY_AUTH)).toBe("token")
})
