import type { DBSchema, IDBPDatabase } from "idb"
import { connectionTo } from "@/platform/storage"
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

interface Schema extends DBSchema {
  headers: { key: string; value: Header }
  /** Numbered within each database, in the order of writing. */
  blocks: { key: [name: string, number: number]; value: EncryptedBlock | Claim }
}

export type Changes = { blocks: EncryptedBlock[]; obsolete: number[]; header?: Header | undefined }

/**
 * The stored blocks of one database. All databases share one IndexedDB, because an open tab could
 * delay the deletion of a separate one.
 */
export class BlockStore {
  /**
   * The number of the next block, unless another page has opened the database since and taken it.
   */
  #next = 1
  /** The blocks of a failed write, which may have been stored all the same. */
  #uncertain: EncryptedBlock[] = []

  private constructor(
    readonly name: string,
    /** Opens a new connection when needed, because phones drop the connection of an idle page. */
    readonly storage: () => Promise<IDBPDatabase<Schema>>,
  ) {}

  static async open(name: string): Promise<BlockStore> {
    const storage = connectionTo<Schema>("databases", (created) => {
      created.createObjectStore("headers")
      created.createObjectStore("blocks")
    })
    await storage()
    return new BlockStore(name, storage)
  }

  /**
   * The names of the databases stored for `name`, newest first. All but one are unreadable ones
   * that were set aside.
   */
  static async namesOf(name: string): Promise<string[]> {
    const store = await BlockStore.open(name)
    try {
      const later = await (await store.storage()).getAllKeys("headers", laterNamesOf(name))
      return [...later.reverse(), name]
    } finally {
      store.close()
    }
  }

  /** A name for the database that replaces unreadable ones. */
  static newNameOf(name: string): string {
    return `${name}#${Date.now()}`
  }

  async header(): Promise<Header | undefined> {
    return (await this.storage()).get("headers", this.name)
  }

  /** The numbers of the stored blocks, oldest first. */
  async numbers(): Promise<number[]> {
    return numbersOf(await (await this.storage()).getAllKeys("blocks", this.#all))
  }

  /** Makes this store the only one that can write. Returns the numbers of the existing blocks. */
  async claim(header: Header): Promise<number[]> {
    const transaction = await this.#write()
    const blocks = transaction.objectStore("blocks")
    const numbers = numbersOf(await blocks.getAllKeys(this.#all))
    this.#next = (numbers.at(-1) ?? 0) + 1
    await Promise.all([
      transaction.objectStore("headers").put(header, this.name),
      blocks.add("claim", [this.name, this.#next]),
      transaction.done,
    ])
    this.#next++
    return numbers
  }

  /** The blocks of a range of numbers; `undefined` for each one that can't be read. */
  async read(numbers: readonly number[]): Promise<(EncryptedBlock | Claim | undefined)[]> {
    const range = IDBKeyRange.bound([this.name, numbers[0]!], [this.name, numbers.at(-1)!])
    const storage = await this.storage()
    try {
      return await storage.getAll("blocks", range)
    } catch {
      // One damaged value fails the whole range.
      const single = (number: number) => storage.get("blocks", [this.name, number])
      return Promise.all(numbers.map((number) => single(number).catch(() => undefined)))
    }
  }

  /**
   * Stores all changes or none of them. The transaction reads nothing in between, so it completes
   * even if the page is closed right after the requests.
   */
  async write({ blocks, obsolete, header }: Changes): Promise<void> {
    if (this.#uncertain.length) await this.#settleUncertain()
    this.#uncertain = blocks
    const transaction = await this.#write()
    const stored = transaction.objectStore("blocks")
    const requests: Promise<unknown>[] = blocks.map((block, index) =>
      stored.add(block, [this.name, this.#next + index]),
    )
    for (const number of obsolete) requests.push(stored.delete([this.name, number]))
    if (header) requests.push(transaction.objectStore("headers").put(header, this.name))
    transaction.commit()
    await Promise.all([...requests, transaction.done])
    this.#next += blocks.length
    this.#uncertain = []
  }

  async copyTo(name: string): Promise<void> {
    const transaction = await this.#write()
    const [headers, blocks] = [
      transaction.objectStore("headers"),
      transaction.objectStore("blocks"),
    ]
    await blocks.delete(everyBlockOf(name))
    for (const [, number] of await blocks.getAllKeys(this.#all)) {
      await blocks.put((await blocks.get([this.name, number]))!, [name, number])
    }
    await headers.put((await headers.get(this.name))!, name)
    await transaction.done
  }

  /** Deletes the database and those that were set aside under its name. */
  async erase(): Promise<void> {
    const transaction = await this.#write()
    const [headers, blocks] = [
      transaction.objectStore("headers"),
      transaction.objectStore("blocks"),
    ]
    const later = laterNamesOf(this.name)
    await Promise.all([
      blocks.delete(this.#all),
      blocks.delete(IDBKeyRange.bound([later.lower], [later.upper])),
      headers.delete(this.name),
      headers.delete(later),
      transaction.done,
    ])
  }

  close(): void {
    this.storage()
      .then((storage) => storage.close())
      .catch(() => {})
  }

  /**
   * A connection can break after a write was stored but before it was confirmed. In this case the
   * next number is taken by our own block.
   */
  async #settleUncertain(): Promise<void> {
    const found = await (await this.storage()).get("blocks", [this.name, this.#next])
    const isOwn = typeof found === "object" && String(found.iv) === String(this.#uncertain[0]!.iv)
    if (isOwn) this.#next += this.#uncertain.length
  }

  async #write() {
    return (await this.storage()).transaction(["headers", "blocks"], "readwrite", {
      durability: "strict",
    })
  }

  get #all(): IDBKeyRange {
    return everyBlockOf(this.name)
  }
}

const numbersOf = (keys: [string, number][]) => keys.map(([, number]) => number)

const laterNamesOf = (name: string) => IDBKeyRange.bound(`${name}#`, `${name}#\uffff`)

const everyBlockOf = (name: string) => IDBKeyRange.bound([name, 0], [name, Number.MAX_SAFE_INTEGER])
