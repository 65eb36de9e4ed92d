import { vi } from "vitest"
import { setTimeAtRest } from "@/platform/inputs"
import "@/platform/keyboard"

// Tests press buttons as soon as they appear.
setTimeAtRest(0)

// For browser tests. Waits longer by default, because a busy machine is slow. Successful checks
// don't take longer.
const LONGEST_WAIT = 20_000
const { waitFor } = vi
vi.waitFor = (check, options) => {
  const settings = typeof options === "number" ? { timeout: options } : options
  return waitFor(check, { timeout: LONGEST_WAIT, ...settings })
}

const deleteDatabase = (name: string) =>
  new Promise<void>((resolve, reject) => {
    const request = indexedDB.deleteDatabase(name)
    request.onsuccess = () => resolve()
    request.onerror = () => reject(request.error)
  })

// Test files run one after the other in the same browser, so delete what earlier ones have stored.
localStorage.clear()
sessionStorage.clear()
for (const { name } of await indexedDB.databases()) await deleteDatabase(name!)
for (const name of await caches.keys()) await caches.delete(name)
const files = await navigator.storage.getDirectory()
for await (const name of files.keys()) {
  // A worker of the previous page may keep its file open for a moment.
  await vi.waitFor(() => files.removeEntry(name, { recursive: true }))
}
