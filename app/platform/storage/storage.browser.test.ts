/*
 * Exercises the stores against the browser's real IndexedDB, first for separation and encryption,
 * then for recovery from lost connections. Recovery goes through the retry loop of `connectionTo`,
 * which opens the database again and repeats the action.
 */
import { beforeEach, describe, expect, test, vi } from "vitest"
import { dropConnectionAt } from "@/testing/dropConnection"
import { connectionTo, KeyValueStore, resultOf, SecureStorage, Storage } from "."

const preferences = new KeyValueStore("group.test")

beforeEach(async () => {
  await Promise.all([Storage.clear(), preferences.clear(), SecureStorage.removeItem("pin")])
})

test("each store keeps its own values", async () => {
  await Storage.setItem("pin", "private")
  await preferences.setItem("pin", "")
  await SecureStorage.setItem("pin", "1234")
  expect(await new KeyValueStore("group.test").getItem("pin")).toBe("")

  await Storage.clear()
  expect(await Storage.getItem("pin")).toBeUndefined()
  expect(await preferences.getItem("pin")).toBe("")
  expect(await SecureStorage.getItem("pin")).toBe("1234")
})

test("several keys are removed in one go", async () => {
  for (const key of ["a", "b", "c"]) await Storage.setItem(key, key)
  // Deleting a key that doesn't exist succeeds in IndexedDB, so it doesn't undo the other removals
  // in the same transaction.
  await Storage.multiRemove(["a", "c", "unknown"])
  expect(await Promise.all(["a", "b", "c"].map((key) => Storage.getItem(key)))).toEqual([
    undefined,
    "b",
    undefined,
  ])
})

test("secure values are sealed under their name with a key that can't be read out", async () => {
  await Promise.all([SecureStorage.setItem("pin", "1234"), SecureStorage.setItem("other", "x")])
  const inStorage = connectionTo("secure-storage", ["items", "keys"])
  const [sealed, key] = await inStorage("readonly", ({ items, keys }) =>
    Promise.all([resultOf(items.get("pin")), resultOf<CryptoKey>(keys.get("items"))]),
  )
  // Latin-1 turns each byte into one character and keeps ASCII as it is, so a PIN stored in plain
  // text would show up.
  expect(new TextDecoder("latin1").decode(sealed.bytes)).not.toContain("1234")
  expect(key.extractable).toBe(false)

  // The key and nonce still fit, but decryption now authenticates the name "other" instead of
  // "pin". It fails, and `getItem` turns that into `undefined`.
  await inStorage("readwrite", ({ items }) => items.put(sealed, "other"))
  expect(await SecureStorage.getItem("other")).toBeUndefined()
  // `beforeEach` only removes "pin" from this store.
  await SecureStorage.removeItem("other")
})

describe("when the browser drops the connection", () => {
  test("values are stored and found all the same", async () => {
    dropConnectionAt("put")
    await Storage.setItem("a", "1")
    dropConnectionAt("put")
    await SecureStorage.setItem("pin", "1234")
    dropConnectionAt("get")
    expect([await Storage.getItem("a"), await SecureStorage.getItem("pin")]).toEqual(["1", "1234"])
  })

  test("while it is being opened, the page gets another one", async () => {
    await preferences.setItem("a", "1")
    // Only `setTimeout` is faked, for the time limit on opening.
    vi.useFakeTimers({ toFake: ["setTimeout"] })
    // This request never fires an event, so only the time limit can end the wait. The frame has an
    // `indexedDB` of its own, which the mock doesn't affect.
    const open = vi.spyOn(indexedDB, "open").mockReturnValue(new EventTarget() as never)
    // A new store has no open connection yet, whereas `preferences` would reuse its own and never
    // call the mock.
    const value = new KeyValueStore("group.test").getItem("a")
    await vi.advanceTimersByTimeAsync(5000)
    expect(await value).toBe("1")
    open.mockRestore()
    vi.useRealTimers()
  })
})
