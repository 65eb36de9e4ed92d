import type { Key } from "./columns"
import type { Database } from "./database"
import type { LoadedBlock } from "./loadRecords"
import type { Table } from "./table"

/** Blocks with fewer records than this are joined, once there are many of them. */
const SMALL = 100
const MANY = 20

/** The blocks to replace, and the keys of the records to write again for them. */
export type Compaction = { blocks: number[]; keys: Map<Table, Iterable<Key>> }

/**
 * Chooses the blocks to rewrite after opening: all of them when more than a third of the stored
 * records is outdated, else the small ones left by single commits. Damaged blocks count as small.
 */
export const planCompaction = (
  database: Database,
  loaded: readonly LoadedBlock[],
): Compaction | undefined => {
  const stored = loaded.reduce((sum, block) => sum + sizeOf(block), 0)
  const used = [...database.tables].reduce((sum, { records }) => sum + records.size, 0)
  if (stored > 1.5 * used + SMALL) return replaceAll(database, loaded)

  const small = loaded.filter((block) => sizeOf(block) < SMALL)
  if (small.length < MANY) return undefined
  const keys = new Map<Table, Set<Key>>()
  for (const table of database.tables) {
    const parts = small.flatMap((block) => block.parts ?? [])
    const own = parts.filter((part) => part.table === table.name)
    if (own.length) keys.set(table, new Set(own.flatMap((part) => part.keys)))
  }
  return { blocks: small.map(({ number }) => number), keys }
}

export const replaceAll = (database: Database, loaded: readonly LoadedBlock[]): Compaction => ({
  blocks: loaded.map(({ number }) => number),
  keys: new Map([...database.tables].map((table) => [table, [...table.records.keys()]])),
})

const sizeOf = ({ parts = [] }: LoadedBlock) =>
  parts.reduce((sum, { keys }) => sum + keys.length, 0)
