import { isLocalFile, namesIn } from "./paths"
import { readFile } from "./readFile"

/** What a view draws: `give` back when it is no longer shown. */
export type Loan = {
  /** Nothing where the file is missing. */
  address: Promise<string | undefined>
  giveBack: () => void
}

/** Long enough for a row that scrolls out and in again to keep its picture. */
const KEPT = 10_000

/**
 * An address under which the browser draws the file. Whoever shows the same file gets the same one;
 * it ends some seconds after the last of them has given it back. Other addresses are handed on.
 */
export const borrowAddress = (path: string): Loan => {
  if (!isLocalFile(path)) return { address: Promise.resolve(path), giveBack: () => {} }
  const key = namesIn(path).join("/")
  const entry = entries.get(key) ?? { borrowers: 0, address: makeAddress(path) }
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

/** The file has changed or gone: who asks from now on gets a new address. */
export const forgetAddress = (path: string): void => {
  const key = namesIn(path).join("/")
  const entry = entries.get(key)
  entries.delete(key)
  if (entry && !entry.borrowers) end(key, entry)
}

type Entry = {
  borrowers: number
  address: Promise<string | undefined>
  timer?: ReturnType<typeof setTimeout>
}

const entries = new Map<string, Entry>()

const makeAddress = (path: string) => readFile(path).then(URL.createObjectURL, () => undefined)

const end = async (key: string, entry: Entry) => {
  clearTimeout(entry.timer)
  if (entries.get(key) === entry) entries.delete(key)
  const address = await entry.address
  if (address) URL.revokeObjectURL(address)
}
