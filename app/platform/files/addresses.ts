import { isLocalFile, namesIn } from "./paths"
import { readFile } from "./readFile"

/** A borrowed address. Call `giveBack` when the file is no longer shown. */
export type Loan = {
  /** `undefined` if the file is missing. */
  address: Promise<string | undefined>
  giveBack: () => void
}

/** Long enough for a list row to keep its picture when it is scrolled out of view and back. */
const KEPT = 10_000

/**
 * Returns an object URL for a local file. All borrowers of a file share the same URL, which is
 * revoked some seconds after the last one has returned it. Other addresses are returned unchanged.
 */
export const borrowAddress = (path: string): Loan => {
  if (!isLocalFile(path)) return { address: Promise.resolve(path), giveBack: () => {} }
  const key = namesIn(path).join("/")
  const entry = entries.get(key) ?? makeEntry(path)
  entries.set(key, entry)
  entry.borrowers += 1
  clearTimeout(entry.timer)

  let isBorrowed = true
  return {
    address: entry.address,
    giveBack: () => {
      if (!isBorrowed) return
      isBorrowed = false
      entry.borrowers -= 1
      if (!entry.borrowers) entry.timer = setTimeout(() => end(key, entry), KEPT)
    },
  }
}

/** Returns the address at once if the file is being shown already. */
export const findAddress = (path: string): string | undefined =>
  entries.get(namesIn(path).join("/"))?.known

/** Call this when a file was changed or deleted. Later borrowers get a new address. */
export const forgetAddress = (path: string): void => {
  const key = namesIn(path).join("/")
  const entry = entries.get(key)
  entries.delete(key)
  if (entry && !entry.borrowers) end(key, entry)
}

type Entry = {
  borrowers: number
  address: Promise<string | undefined>
  /** Set once `address` is resolved. */
  known?: string
  timer?: ReturnType<typeof setTimeout>
}

const entries = new Map<string, Entry>()

const makeEntry = (path: string): Entry => {
  const address = readFile(path).then(URL.createObjectURL, () => undefined)
  const entry: Entry = { borrowers: 0, address }
  address.then((known) => {
    entry.known = known
  })
  return entry
}

const end = async (key: string, entry: Entry) => {
  clearTimeout(entry.timer)
  if (entries.get(key) === entry) entries.delete(key)
  const address = await entry.address
  if (address) URL.revokeObjectURL(address)
}
