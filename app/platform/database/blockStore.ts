import { type DBSchema, type IDBPDatabase, openDB } from "idb"
import type { EncryptedBlock } from "./blockCipher"

/** What is known of a stored database before any of its blocks is read. */
export type Header = {
  /** The version of the declarations that its records follow. */
  version: number
  /** Shows whether a key is the right one. */
  check: EncryptedBlock
  /** Names the opening that may write. One that has lost the database finds another name here. */
  owner: string
}

interface Schema extends DBSchema {
  headers: { key: string; value: Header }
  /** Numbered within their database, in the order of writing. */
  blocks: { key: [name: string, number: number]; value: EncryptedBlock }
}

export type Changes = { blocks: EncryptedBlock[]; obsolete: number[]; version: number }

/** Another opening has become the owner, or the database is deleted. */
export class OwnershipLost extends Error {}

/** The stored blocks of one database. All share one IndexedDB, so no open tab delays a deletion. */
export class BlockStore {
  #owner = ""
  #next = 1

  private constructor(
    readonly name: string,
    readonly storage: IDBPDatabase<Schema>,
  ) {}

  static async open(name: string): Promise<BlockStore> {
    const storage = await openDB<Schema>("databases", 1, {
      upgrade(created) {
        created.createObjectStore("headers")
        created.createObjectStore("blocks")
      },
      blocking: (_, __, event) => (event.target as IDBDatabase).close(),
    })
    return new BlockStore(name, storage)
  }

  header(): Promise<Header | undefined> {
    return this.storage.get("headers", this.name)
  }

  /** The numbers of the stored blocks, oldest first. */
  async numbers(): Promise<number[]> {
    const keys = await this.storage.getAllKeys("blocks", this.#all)
    return keys.map(([, number]) => number)
  }

  /** From now on this store alone may write; it goes on behind the last of the blocks. */
  async own(header: Omit<Header, "owner">, numbers: readonly number[]): Promise<void> {
    const owner = crypto.randomUUID()
    await this.storage.put("headers", { ...header, owner }, this.name)
    this.inherit({ owner }, numbers)
  }

  /** Takes over the mark of the last owner where there is no room for an own one. */
  inherit({ owner }: Pick<Header, "owner">, numbers: readonly number[]): void {
    this.#owner = owner
    this.#next = (numbers.at(-1) ?? 0) + 1
  }

  /** The blocks of a range of numbers; undefined stands for one that can't be read. */
  async read(numbers: readonly number[]): Promise<(EncryptedBlock | undefined)[]> {
    const range = IDBKeyRange.bound([this.name, numbers[0]!], [this.name, numbers.at(-1)!])
    try {
      return await this.storage.getAll("blocks", range)
    } catch {
      // One damaged value fails the whole range.
      const single = (number: number) => this.storage.get("blocks", [this.name, number])
      return Promise.all(numbers.map((number) => single(number).catch(() => undefined)))
    }
  }

  /** Stores all of the changes or none of them. */
  async write({ blocks, obsolete, version }: Changes): Promise<void> {
    const transaction = this.storage.transaction(["headers", "blocks"], "readwrite", {
      durability: "strict",
    })
    const headers = transaction.objectStore("headers")
    const header = await headers.get(this.name)
    if (header?.owner !== this.#owner) {
      transaction.abort()
      await transaction.done.catch(() => {})
      throw new OwnershipLost()
    }
    const stored = transaction.objectStore("blocks")
    const requests: Promise<unknown>[] = blocks.map((block, index) =>
      stored.add(block, [this.name, this.#next + index]),
    )
    for (const number of obsolete) requests.push(stored.delete([this.name, number]))
    if (header.version !== version) requests.push(headers.put({ ...header, version }, this.name))
    // Without this the transaction would wait for the page to see its requests answered.
    transaction.commit()
    await Promise.all([...requests, transaction.done])
    this.#next += blocks.length
  }

  async copyTo(name: string): Promise<void> {
    const transaction = this.storage.transaction(["headers", "blocks"], "readwrite")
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

  async erase(): Promise<void> {
    const transaction = this.storage.transaction(["headers", "blocks"], "readwrite")
    await Promise.all([
      transaction.objectStore("blocks").delete(this.#all),
      transaction.objectStore("headers").delete(this.name),
      transaction.done,
    ])
  }

  close(): void {
    this.storage.close()
  }

  get #all(): IDBKeyRange {
    return everyBlockOf(this.name)
  }
}

const everyBlockOf = (name: string) => IDBKeyRange.bound([name, 0], [name, Number.MAX_SAFE_INTEGER])
