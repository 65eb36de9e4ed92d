import { type Column, EMPTY_LIST, isList, type Key, type Row, type StoredValue } from "./columns"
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

/** The changed rows of each table by key; null for a deleted record. */
export type ChangedRows = Map<Table, Map<Key, Row | null>>

/** Blocks of a thousand records are read and written many times faster than single ones. */
const RECORDS_PER_BLOCK = 1000

export const splitIntoBlocks = function* (changed: ChangedRows): Iterable<BlockContent> {
  let content: BlockContent = []
  let size = 0
  for (const [table, rows] of changed) {
    let part: BlockPart | undefined
    for (const [key, row] of rows) {
      if (!part) {
        part = emptyPart(table)
        content.push(part)
      }
      if (row) part.rows.push(row)
      else part.deleted.push(key)
      if (++size < RECORDS_PER_BLOCK) continue
      yield content
      content = []
      size = 0
      part = undefined
    }
  }
  if (size) yield content
}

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

const emptyPart = (table: Table): BlockPart => ({
  table: table.name,
  columns: describeColumns(table),
  key: table.key.position,
  rows: [],
  deleted: [],
})

const describeColumns = (table: Table) =>
  table.columns.map(({ name, kind, optional }) => `${name} ${kind}${optional ? "?" : ""}`)

const emptyValue = (column: Column): StoredValue => {
  if (column.optional) return null
  if (isList(column)) return EMPTY_LIST
  if (column.kind === "text") return ""
  return column.kind === "boolean" ? false : 0
}
