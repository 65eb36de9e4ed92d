/*
 * Runs the shared storage against real stores and looks into them directly to see where a value
 * ended up. Ordinary values must survive the loss of either of their two places, while tokens must
 * end up in the secure store alone.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { KeyValueStore, SecureStorage } from "@/platform/storage"
import {
  APP_GROUP_NAME,
  SharedStorage,
  STORAGE_KEY_ACCOUNTS,
  STORAGE_KEY_AUTH,
  Storage,
  type StorageKey,
} from "."

const preferences = new KeyValueStore(APP_GROUP_NAME)
/**
 * Not one of the two credential keys, so it takes the mirrored path through preferences and
 * private store.
 */
const key = "value" as StorageKey<unknown>

// Clearing both plain stores doesn't reach the secure one, so the two tokens are removed by key.
beforeEach(async () => {
  await SharedStorage.multiRemove([STORAGE_KEY_AUTH, STORAGE_KEY_ACCOUNTS])
  await Promise.all([SharedStorage.clear(), Storage.clear()])
})
afterEach(() => vi.restoreAllMocks())

// Null is stored as the text "null"; parsing gives null again, so the reader returns the text
// itself. Undefined and 5n are both stored as an empty text, which reads as undefined.
test.each([
  ["a text", '"quoted" text', '"quoted" text'],
  ["true", true, true],
  ["a number", 5, 5],
  ["a record", { me: "token" }, { me: "token" }],
  ["null", null, "null"],
  ["nothing", undefined, undefined],
  ["what has no JSON form", 5n, undefined],
])("reads back %s", async (_, value, expected) => {
  await SharedStorage.setItem(key, value)
  expect(await SharedStorage.getItem(key)).toEqual(expected)
})

test("each of the two places restores the other", async () => {
  await SharedStorage.setItem(key, "kept")
  // Empties only the preferences. The next read finds the private copy and writes it back, which
  // the raw value '"kept"' then proves.
  await SharedStorage.clear()
  expect(await SharedStorage.getItem(key)).toBe("kept")
  expect(await preferences.getItem(key)).toBe('"kept"')

  await Storage.clear()
  expect(await SharedStorage.getItem(key)).toBe("kept")
  expect(await Storage.getItem(key)).toBe('"kept"')

  await SharedStorage.removeItem(key)
  expect(await SharedStorage.getItem(key)).toBeUndefined()
})

test("errors of the private store are ignored", async () => {
  const failure = new Error("disk full")
  for (const operation of ["getItem", "setItem", "multiRemove"] as const) {
    // Removing a single key goes through `multiRemove` too, so these three spies cover every
    // private call made below.
    vi.spyOn(Storage, operation).mockRejectedValue(failure)
  }
  expect(await SharedStorage.getItem(key)).toBeUndefined()
  await SharedStorage.setItem(key, "kept")
  expect(await SharedStorage.getItem(key)).toBe("kept")
  await SharedStorage.removeItem(key)
  expect(await SharedStorage.getItem(key)).toBeUndefined()
})

test("tokens are only in the secure store", async () => {
  await SharedStorage.setItem(STORAGE_KEY_ACCOUNTS, { me: "token" })
  expect(await SecureStorage.getItem(STORAGE_KEY_ACCOUNTS)).toBe('{"me":"token"}')
  expect(await plainTexts(STORAGE_KEY_ACCOUNTS)).toEqual([undefined, undefined])

  await SharedStorage.multiRemove([STORAGE_KEY_ACCOUNTS, STORAGE_KEY_AUTH])
  expect(await SharedStorage.getItem(STORAGE_KEY_ACCOUNTS)).toBeUndefined()
})

test.each([
  ["the group's preferences", preferences],
  ["the private store", Storage],
])("a token that an earlier version left in %s moves to the secure store", async (_, place) => {
  // Written past the shared storage, so the text must already be JSON, with its inner quotes. The
  // first read moves it, the second finds it in the secure store.
  await place.setItem(STORAGE_KEY_AUTH, '"token"')
  expect(await SharedStorage.getItem(STORAGE_KEY_AUTH)).toBe("token")
  expect(await plainTexts(STORAGE_KEY_AUTH)).toEqual([undefined, undefined])
  expect(await SharedStorage.getItem(STORAGE_KEY_AUTH)).toBe("token")
})

const plainTexts = (name: string) => Promise.all([preferences.getItem(name), Storage.getItem(name)])
