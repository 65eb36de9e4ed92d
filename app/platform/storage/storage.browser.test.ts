import { openDB } from "idb"
import { beforeEach, expect, test } from "vitest"
import { KeyValueStore, SecureStorage, Storage } from "."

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
  await Storage.multiRemove(["a", "c", "unknown"])
  expect(await Promise.all(["a", "b", "c"].map((key) => Storage.getItem(key)))).toEqual([
    undefined,
    "b",
    undefined,
  ])
})

test("secure values are sealed under their name with a key that can't be read out", async () => {
  await Promise.all([SecureStorage.setItem("pin", "1234"), SecureStorage.setItem("other", "x")])
  const database = await openDB("secure-storage")
  const sealed = await database.get("items", "pin")
  expect(new TextDecoder("latin1").decode(sealed.bytes)).not.toContain("1234")
  const key: CryptoKey = await database.get("keys", "items")
  expect(key.extractable).toBe(false)

  await database.put("items", sealed, "other")
  expect(await SecureStorage.getItem("other")).toBeUndefined()
  await SecureStorage.removeItem("other")
  database.close()
})
