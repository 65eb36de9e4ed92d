import { addKeys, type BlockContent, type Keys, keysOf, RECORDS_PER_BLOCK } from "./blockContent"
import type { Key } from "./columns"
import type { Database } from "./database"
import type { LoadedBlocks } from "./loadRecords"

/**
 * A block on the disk with the records whose latest state it contains. It can be deleted once these
 * are stored again.
 */
export type StoredBlock = {
  number: number
  bytes: number
  /** The number of its records, outdated ones included. */
  records: number
  latest: ReadonlyMap<string, Iterable<Key>>
}

export const describeBlock = (
  number: number,
  bytes: number,
  content: BlockContent,
  latest: StoredBlock["latest"] = keysOf(content),
): StoredBlock => {
  const records = content.reduce((sum, part) => sum + part.rows.length + part.deleted.length, 0)
  return { number, bytes, records, latest }
}

/** Loading an empty block takes as long as this many bytes of a large one. */
const BYTES_FOR_BLOCK = 10_000

/** Loading this many bytes takes 50 ms on a phone. */
const TOLERATED_BYTES = 2_000_000

/** So few that the page stays responsive. */
const REPLACED_AT_ONCE = 2000

/**
 * Decides which blocks to replace. Each commit writes a block of its own, with all records that it
 * changed, and one of them can be a room with thousands of members. Many of these blocks would make
 * the next opening slow, so they are joined from time to time.
 */
export class Compaction {
  /** The blocks that could be joined with others. */
  #small: StoredBlock[] = []
  /** The blocks to replace. */
  #outdated: StoredBlock[] = []
  /** Whether these are all blocks of the database, beginning with the oldest. */
  #areAll = false
  #isStopped = false

  constructor(readonly database: Database) {}

  /** Adds a block that was written or loaded. */
  add(block: StoredBlock): void {
    if (block.records < RECORDS_PER_BLOCK) this.#small.push(block)
  }

  /** Adds the blocks of an opened database. All are replaced if they are of an older version. */
  begin({ replaceable, unreadable }: LoadedBlocks, isOldVersion: boolean): void {
    this.#areAll = !unreadable && (isOldVersion || areMostlyOutdated(this.database, replaceable))
    if (this.#areAll) this.#outdated = replaceable.toReversed()
    else for (const block of replaceable) this.add(block)
  }

  /** The blocks to replace next in one transaction, and the records to write again for them. */
  next(): { obsolete: number[]; latest: Keys } | undefined {
    if (!this.#outdated.length && areWorthJoining(this.#small)) {
      this.#outdated = this.#small
      this.#small = []
      this.#areAll = false
    }
    if (this.#isStopped || !this.#outdated.length) return undefined
    const [obsolete, latest]: [number[], Keys] = [[], new Map()]
    let records = 0
    while (this.#outdated.length && records < REPLACED_AT_ONCE) {
      const block = this.#outdated.shift()!
      obsolete.push(block.number)
      addKeys(latest, block.latest)
      records += block.records
    }
    if (this.#areAll) this.#removeDeleted(latest)
    // Most are messages, which rarely change again. The rooms should get into the last block, which
    // is joined again if it isn't full.
    const largestFirst = [...latest].sort(([, a], [, b]) => b.size - a.size)
    return { obsolete, latest: new Map(largestFirst) }
  }

  /** Nothing will be replaced any more. */
  stop(): void {
    this.#isStopped = true
  }

  /**
   * That a record was deleted only has to be stored while there are older blocks, in which the record
   * would reappear.
   */
  #removeDeleted(latest: Keys): void {
    for (const [name, keys] of latest) {
      const { records } = this.database.table(name)
      for (const key of keys) if (!records.has(key)) keys.delete(key)
    }
  }
}

/**
 * Small blocks are joined with the largest of them only when they together are larger than it.
 * Otherwise, a large one would be written again and again.
 */
const areWorthJoining = (blocks: readonly StoredBlock[]): boolean => {
  const sizes = blocks.map(({ bytes }) => bytes + BYTES_FOR_BLOCK)
  const largest = Math.max(0, ...sizes)
  const others = sizes.reduce((sum, size) => sum + size, -largest)
  return others > Math.max(largest, TOLERATED_BYTES)
}

/** Whether more than a third of the stored records is outdated. */
const areMostlyOutdated = (database: Database, blocks: readonly StoredBlock[]): boolean => {
  const stored = blocks.reduce((sum, { records }) => sum + records, 0)
  const used = [...database.tables].reduce((sum, { records }) => sum + records.size, 0)
  return stored > 1.5 * used + 100
}
