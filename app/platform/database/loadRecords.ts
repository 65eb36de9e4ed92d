import { fromBytes } from "./blockBytes"
import type { BlockCipher, EncryptedBlock } from "./blockCipher"
import { type BlockContent, type BlockPart, presentRows } from "./blockContent"
import type { BlockStore } from "./blockStore"
import type { Key } from "./columns"
import type { Database } from "./database"
import { getOrAdd } from "./getOrAdd"
import type { StoredVersion } from "./migrationView"

/** A block that was read, with the keys of its records; without `parts` if it is damaged. */
export type LoadedBlock = { number: number; parts?: { table: string; keys: Key[] }[] }

/** Enough for the disk, the cipher and the parser to work at the same time. */
const BLOCKS_AT_ONCE = 16

/**
 * Fills an empty database from its blocks, newest first, so that only the latest state of each
 * record is used. A damaged block loses only its own records.
 */
export const loadRecords = async (
  database: Database,
  store: BlockStore,
  cipher: BlockCipher,
  numbers: readonly number[],
  old?: StoredVersion,
): Promise<LoadedBlock[]> => {
  const place = placeRecords(database, old)
  const loaded: LoadedBlock[] = []
  const read = async (end: number) => {
    const range = end > 0 ? numbers.slice(Math.max(0, end - BLOCKS_AT_ONCE), end) : []
    const blocks = range.length ? await store.read(range) : []
    return range
      .map((number, index) => ({ number, block: blocks[index] }))
      .flatMap(({ number, block }) =>
        // A block that can't be read now may be readable next time, so it is skipped but not
        // deleted.
        block ? { number, content: contentOf(block, cipher) } : [],
      )
      .reverse()
  }
  let next = read(numbers.length)
  for (let end = numbers.length; end > 0; end -= BLOCKS_AT_ONCE) {
    const blocks = await next
    next = read(end - BLOCKS_AT_ONCE)
    for (const { number, content } of blocks) {
      const parts = (await content)?.map(place)
      loaded.push(parts ? { number, parts } : { number })
    }
  }
  return loaded
}

const contentOf = async (
  block: EncryptedBlock | "claim",
  cipher: BlockCipher,
): Promise<BlockContent | undefined> => {
  if (block === "claim") return []
  try {
    return fromBytes(await cipher.decrypt(block))
  } catch {
    return undefined
  }
}

const placeRecords = (database: Database, old: StoredVersion | undefined) => {
  const tables = new Map([...database.tables].map((table) => [table.name, table]))
  /**
   * Keys that newer blocks have dealt with, but that are in no table: of deleted records and of
   * classes that no longer exist.
   */
  const settled = new Map<string, Set<Key>>()

  return (part: BlockPart) => {
    const table = tables.get(part.table)
    const records = table?.records
    const settledKeys = getOrAdd(settled, part.table, () => new Set())
    const rows = table ? presentRows(table, part) : part.rows
    const keys = part.rows.map((row) => row[part.key] as Key)
    for (let index = rows.length - 1; index >= 0; index--) {
      const key = keys[index]!
      if (records?.has(key) || settledKeys.has(key)) continue
      old?.add(part, part.rows[index]!)
      if (table) table.add(rows[index]!)
      else settledKeys.add(key)
    }
    for (const key of part.deleted) if (!records?.has(key)) settledKeys.add(key)
    return { table: part.table, keys: [...keys, ...part.deleted] }
  }
}
