import { connectionTo, resultOf } from "@/platform/storage"
import type { EncryptedBlock } from "./blockCipher"

/** Metadata of a stored database, which is read before its blocks. */
export type Header = {
  /** The version of the declarations that its records follow. */
  version: number
  /** Encrypted with the database's key, to test whether a given key is correct. */
  check: EncryptedBlock
}

/**
 * Occupies the next block number, so that a page that opened the database earlier can't write any
 * more.
 */
type Claim = "claim"

export type StoredValue = EncryptedBlock | Claim

/** The blocks of a database are numbered in the order of writing. */
type BlockKey = [name: string, number: number]

export type Changes = {
  blocks: EncryptedBlock[]
  obsolete: readonly number[]
  header?: Header | undefined
}

/**
 * All databases share one IndexedDB, because an open tab could delay the deletion of a separate one.
 */
const inStorage = connectionTo("databases", ["headers", "blocks"])

const COPIED_AT_ONCE = 4

/** The stored blocks of one database. */
export class BlockStore {
  /**
   * The number of the next block, unless another page has opened the database since and taken it.
   */
  #next = 1
  /** A failed write whose blocks may have been stored all the same. */
  #uncertain: Uncertain | undefined

  constructor(readonly name: string) {}

  /**
   * The names of the databases stored for `name`, newest first. All but one are unreadable ones
   * that were set aside.
   */
  static async namesOf(name: string): Promise<string[]> {
    const later = await inStorage("readonly", ({ headers }) =>
      resultOf(headers.getAllKeys(laterNamesOf(name))),
    )
    return [...(later as string[]).reverse(), name]
  }

  /** A name for the database that replaces unreadable ones. */
  static newNameOf(name: string): string {
    return `${name}#${Date.now()}`
  }

  header(): Promise<Header | undefined> {
    return inStorage("readonly", ({ headers }) => resultOf(headers.get(this.name)))
  }

  /** The numbers of the stored blocks, oldest first. The next block will follow the last one. */
  async numbers(): Promise<number[]> {
    const numbers = await inStorage("readonly", ({ blocks }) => this.#findNumbers(blocks))
    this.#next = nextAfter(numbers)
    return numbers
  }

  /** Makes this store the only one that can write. Returns the numbers of the existing blocks. */
  async claim(header: Header): Promise<number[]> {
    const numbers = await inStorage("readwrite", async ({ headers, blocks }) => {
      const existing = await this.#findNumbers(blocks)
      this.#next = nextAfter(existing)
      headers.put(header, this.name)
      blocks.add("claim" satisfies Claim, this.#key(0))
      return existing
    })
    this.#next++
    return numbers
  }

  /** The blocks of a range of numbers; `undefined` for each one that can't be read. */
  async read(numbers: readonly number[]): Promise<(StoredValue | undefined)[]> {
    const range = IDBKeyRange.bound([this.name, numbers[0]], [this.name, numbers.at(-1)])
    try {
      return await inStorage("readonly", ({ blocks }) => resultOf(blocks.getAll(range)))
    } catch {
      // One damaged value fails the whole range.
      return Promise.all(numbers.map((number) => this.#readSingle(number)))
    }
  }

  /**
   * Stores all changes or none of them. Returns the number of the first new block. With few blocks,
   * the transaction completes even if the page is closed right after the call.
   */
  async write({ blocks: added, obsolete, header }: Changes): Promise<number> {
    await inStorage("readwrite", async ({ headers, blocks }) => {
      if (this.#uncertain) await this.#settle(this.#uncertain, blocks)
      this.#uncertain = added[0] && { first: added[0], count: added.length }
      for (const [index, block] of added.entries()) {
        const request = blocks.add(block, this.#key(index))
        // Copying a block takes time. The page can respond while the browser stores it.
        if (index % COPIED_AT_ONCE === COPIED_AT_ONCE - 1) await resultOf(request)
      }
      for (const number of obsolete) blocks.delete([this.name, number])
      if (header) headers.put(header, this.name)
    })
    const first = this.#next
    this.#next += added.length
    this.#uncertain = undefined
    return first
  }

  copyTo(name: string): Promise<void> {
    return inStorage("readwrite", async ({ headers, blocks }) => {
      blocks.delete(everyBlockOf(name))
      for (const number of await this.#findNumbers(blocks)) {
        blocks.put(await resultOf(blocks.get([this.name, number])), [name, number])
      }
      headers.put(await resultOf(headers.get(this.name)), name)
    })
  }

  /** Deletes the database and those that were set aside under its name. */
  erase(): Promise<void> {
    const later = laterNamesOf(this.name)
    return inStorage("readwrite", ({ headers, blocks }) => {
      blocks.delete(this.#all)
      blocks.delete(IDBKeyRange.bound([later.lower], [later.upper]))
      headers.delete(this.name)
      headers.delete(later)
    })
  }

  async #readSingle(number: number): Promise<StoredValue | undefined> {
    try {
      return await inStorage("readonly", ({ blocks }) => resultOf(blocks.get([this.name, number])))
    } catch {
      // The block is damaged, unless the storage as a whole can't be read. That error goes to the
      // caller, who would otherwise take a part of the records for all.
      await this.header()
      return undefined
    }
  }

  /**
   * A connection can break after a write was stored but before it was confirmed. In this case the
   * next number is taken by our own block.
   */
  async #settle({ first, count }: Uncertain, blocks: IDBObjectStore): Promise<void> {
    const found: StoredValue | undefined = await resultOf(blocks.get(this.#key(0)))
    if (typeof found === "object" && String(found.iv) === String(first.iv)) this.#next += count
  }

  async #findNumbers(blocks: IDBObjectStore): Promise<number[]> {
    const keys = (await resultOf(blocks.getAllKeys(this.#all))) as BlockKey[]
    return keys.map(([, number]) => number)
  }

  /** The key of a new block. */
  #key(index: number): BlockKey {
    return [this.name, this.#next + index]
  }

  get #all(): IDBKeyRange {
    return everyBlockOf(this.name)
  }
}

type Uncertain = { first: EncryptedBlock; count: number }

const nextAfter = (numbers: number[]) => (numbers.at(-1) ?? 0) + 1

const laterNamesOf = (name: string) => IDBKeyRange.bound(`${name}#`, `${name}#\uffff`)

const everyBlockOf = (name: string) => IDBKeyRange.bound([name, 0], [name, Number.MAX_SAFE_INTEGER])
