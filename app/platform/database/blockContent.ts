import { type Column, EMPTY_LIST, isList, type Key, type Row, type StoredValue } from "./columns"
import type { Database } from "./database"
import { getOrAdd } from "./getOrAdd"
import { ROW } from "./recordClass"
import type { Table } from "./table"

/** The content of a block: rows as they were written, and the keys of deleted records. */
export type BlockContent = BlockPart[]

export type BlockPart = {
  table: string
  /** The columns of the rows when they were written. Declarations change between versions. */
  columns: string[]
  key: number
  rows: Row[]
  deleted: Key[]
}

/** The keys of records by the name of their table. */
export type Keys = Map<string, Set<Key>>

export const addKeys = (keys: Keys, added: ReadonlyMap<string, Iterable<Key>>): void => {
  for (const [table, own] of added) {
    const known = getOrAdd(keys, table, () => new Set())
    for (const key of own) known.add(key)
  }
}

/** Blocks of a thousand records are read and written many times faster than single ones. */
export const RECORDS_PER_BLOCK = 1000

/** The present state of the records, in blocks. */
export const blocksOf = (database: Database, keys: Keys): BlockContent[] => {
  const blocks: BlockContent[] = []
  let space = 0
  for (const [name, own] of keys) {
    const part = presentPart(database.table(name), own)
    while (part.rows.length || part.deleted.length) {
      if (!space) {
        blocks.push([])
        space = RECORDS_PER_BLOCK
      }
      const rows = part.rows.splice(0, space)
      const deleted = part.deleted.splice(0, space - rows.length)
      blocks.at(-1)!.push({ ...part, rows, deleted })
      space -= rows.length + deleted.length
    }
  }
  return blocks
}

/** The keys of all records in a block. */
export const keysOf = (content: BlockContent): Keys =>
  new Map(
    content.map(({ table, key, rows, deleted }) => [
      table,
      new Set([...rows.map((row) => row[key] as Key), ...deleted]),
    ]),
  )

/**
 * Converts the rows of a block to the current declarations. Columns that are new or have changed
 * their kind are empty: defaults only apply to new records.
 */
export const presentRows = (table: Table, part: BlockPart): Row[] => {
  const present = describeColumns(table)
  if (part.columns.join() === present.join()) return part.rows
  const sources = table.columns.map((column) => {
    const [name, kind] = [column.name, column.kind]
    return part.columns.findIndex((text) => text.replace("?", "") === `${name} ${kind}`) + 1
  })
  return part.rows.map((row) => [
    row[0]!,
    ...table.columns.map((column, index) => {
      const source = sources[index]!
      return (source ? row[source] : null) ?? emptyValue(column)
    }),
  ])
}

const presentPart = (table: Table, keys: Iterable<Key>): BlockPart => {
  const part: BlockPart = {
    table: table.name,
    columns: describeColumns(table),
    key: table.key.position,
    rows: [],
    deleted: [],
  }
  for (const key of keys) {
    const record = table.records.get(key)
    if (record) part.rows.push(record[ROW])
    else part.deleted.push(key)
  }
  return part
}

const describeColumns = (table: Table) =>
  table.columns.map(({ name, kind, optional }) => `${name} ${kind}${optional ? "?" : ""}`)

const emptyValue = (column: Column): StoredValue => {
  if (column.optional) return null
  if (isList(column)) return EMPTY_LIST
  if (column.kind === "text") return ""
  return column.kind === "boolean" ? false : 0
}
