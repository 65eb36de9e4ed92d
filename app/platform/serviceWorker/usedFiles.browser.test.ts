/*
 * Runs both update steps on a real browser cache, storing first because `storeSuccessors` finds
 * the names in use from the old entries that `deleteUnlisted` then removes.
 */
import { expect, test } from "vitest"
import { deleteUnlisted, storeSuccessors } from "./usedFiles"

const file = (name: string) => `${location.origin}/assets/languages/${name}.js`

test("a new version replaces the files in use, and no others", async () => {
  const cache = await caches.open("used files")
  await cache.put(file("de-old-hash"), new Response("old"))
  // Without their eight-character hashes, only `de` matches a stored name, so `fi` isn't fetched.
  const files = [file("de-new_hash"), file("fi-new_hash")]
  await storeSuccessors(files)
  await deleteUnlisted(files)
  expect((await cache.keys()).map(({ url }) => url)).toEqual([file("de-new_hash")])
  await caches.delete("used files")
})
