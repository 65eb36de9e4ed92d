import { report } from "@/platform/analytics"
import { nextTask } from "@/platform/events"
import { fromBytes } from "./blockBytes"
import type { BlockCipher } from "./blockCipher"
import { type BlockContent, type BlockPart, presentRows } from "./blockContent"
import type { BlockStore, StoredValue } from "./blockStore"
import type { Key } from "./columns"
import { describeBlock, type StoredBlock } from "./compaction"
import type { Database } from "./database"
import { getOrAdd } from "./getOrAdd"
import type { StoredVersion } from "./migrationView"

export type LoadedBlocks = {
  /**
   * The blocks that can be replaced, newest first. Those before an unreadable one can't: it may
   * contain later states of their records, and be readable next time.
   */
  replaceable: StoredBlock[]
  readable: number
  unreadable: number
}

/** Enough for the disk, the cipher and the parser to work at the same time. */
const BLOCKS_AT_ONCE = 12

/**
 * The latest claims stay where they are. Each prevents one earlier page from writing, which may have
 * been suspended for days.
 */
const KEPT_CLAIMS = 20

/**
 * Fills an empty database from its blocks, newest first, so that only the latest state of each
 * record is used. An unreadable block loses only its own records.
 */
export const loadRecords = async (
  database: Database,
  store: BlockStore,
  cipher: BlockCipher,
  numbers: readonly number[],
  old?: StoredVersion,
): Promise<LoadedBlocks> => {
  const place = placeRecords(database, old)
  const loaded: LoadedBlocks = { replaceable: [], readable: 0, unreadable: 0 }
  const read = async (end: number) => {
    const range = end > 0 ? numbers.slice(Math.max(0, end - BLOCKS_AT_ONCE), end) : []
    const values = range.length ? await store.read(range) : []
    const blocks: ReadBlock[] = []
    for (const [index, number] of range.entries()) {
      const value = values[index]
      blocks.unshift({ number, bytes: sizeOf(value), content: contentOf(value, cipher) })
      // Decrypting all of them at once would block the page.
      await nextTask()
    }
    return blocks
  }
  let claims = 0
  let next = read(numbers.length)
  for (let end = numbers.length; end > 0; end -= BLOCKS_AT_ONCE) {
    const blocks = await next
    next = read(end - BLOCKS_AT_ONCE)
    // An error is thrown when its turn comes.
    next.catch(() => {})
    for (const { number, bytes, content } of blocks) {
      const parts = await content
      if (!parts) {
        loaded.unreadable++
        continue
      }
      if (parts.length) loaded.readable++
      else if (++claims <= KEPT_CLAIMS) continue
      const latest = new Map<string, Key[]>()
      for (const part of parts) place(part, latest)
      if (!loaded.unreadable) {
        loaded.replaceable.push(describeBlock(number, bytes, parts, latest))
      }
    }
  }
  return loaded
}

type ReadBlock = { number: number; bytes: number; content: Promise<BlockContent | undefined> }

const sizeOf = (value: StoredValue | undefined) =>
  typeof value === "object" ? value.data.byteLength : 0

const contentOf = async (
  value: StoredValue | undefined,
  cipher: BlockCipher,
): Promise<BlockContent | undefined> => {
  if (value === "claim") return []
  try {
    return value && fromBytes(await cipher.decrypt(value))
  } catch (error) {
    report(error, "read stored records")
    return undefined
  }
}

/** The returned function notes the keys of the records whose latest state it finds in a block. */
const placeRecords = (database: Database, old: StoredVersion | undefined) => {
  const tables = new Map([...database.tables].map((table) => [table.name, table]))
  /**
   * Keys that newer blocks have dealt with, but that are in no table: of deleted records and of
   * classes that no longer exist.
   */
  const settled = new Map<string, Set<Key>>()

  return (part: BlockPart, latest: Map<string, Key[]>) => {
    const table = tables.get(part.table)
    const records = table?.records
    const settledKeys = getOrAdd(settled, part.table, () => new Set())
    const rows = table ? presentRows(table, part) : part.rows
    const found: Key[] = []
    for (let index = rows.length - 1; index >= 0; index--) {
      const key = part.rows[index]![part.key] as Key
      if (records?.has(key) || settledKeys.has(key)) continue
      old?.add(part, part.rows[index]!)
      if (table) table.add(rows[index]!)
      else settledKeys.add(key)
      found.push(key)
    }
    for (const key of part.deleted) {
      if (records?.has(key) || settledKeys.has(key)) continue
      settledKeys.add(key)
      found.push(key)
    }
    if (table) latest.set(part.table, found)
  }
}
