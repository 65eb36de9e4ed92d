import { type Column, columnsOf, type Key, type Row, type StoredValue } from "./columns"
import type { Table } from "./table"
import type { Fields, Properties, RecordDeclaration, RecordListener, StoredRecord } from "./types"

/**
 * The base of a record class: declares the stored properties, which read and write like fields of
 * the class. Assigning one is possible inside a write only.
 *
 *     class Room extends recordClass("Room", "id", {
 *       id: text(),
 *       name: text({ optional: true, indexed: true }),
 *       lastMessage: link<Message>("Message"),
 *     }) {
 *       get title() { return this.name ?? "" }
 *     }
 */
export const recordClass = <P extends Properties>(
  name: string,
  primaryKey: keyof P & string,
  properties: P,
): (new () => StoredRecord & Fields<P>) & { declaration: RecordDeclaration } => {
  const declaration = { name, primaryKey, properties }
  class Declared extends BaseRecord {
    static readonly declaration = declaration
  }
  for (const column of columnsOf(declaration)) {
    Object.defineProperty(Declared.prototype, column.name, {
      get: readerOf(column),
      set(this: BaseRecord, value: unknown) {
        this[TABLE].database.assign(this, column, value)
      },
    })
  }
  return Declared as never
}

export const ROW = Symbol("row")
export const TABLE = Symbol("table")

export class BaseRecord implements StoredRecord {
  readonly [TABLE]: Table;
  [ROW]: Row

  constructor(table: Table, row: Row) {
    this[TABLE] = table
    this[ROW] = row
  }

  isValid(): boolean {
    return !this[TABLE].database.isClosed && this[TABLE].holds(this)
  }

  toJSON(): Record<string, unknown> {
    return toPlain(this, [])
  }

  addListener(listener: RecordListener<this>): void {
    this[TABLE].database.listeners.add(this, listener as RecordListener<BaseRecord>)
  }

  removeListener(listener: RecordListener<this>): void {
    this[TABLE].database.listeners.remove(this, listener as RecordListener<BaseRecord>)
  }
}

/** A stored value as the property reads it. */
export const readValue = (table: Table, column: Column, value: StoredValue): unknown => {
  if (value === null) return null
  if (column.kind === "date") return new Date(value as number)
  if (column.kind === "link") return linked(table, column).get(value as Key) ?? null
  if (column.kind === "links") {
    const records = linked(table, column)
    return (value as Key[]).flatMap((key) => records.get(key) ?? [])
  }
  return value
}

const linked = (table: Table, column: Column) => table.database.table(column.target!).records

const readerOf = (column: Column) => {
  const { position, kind } = column
  if (kind === "date" || kind === "link" || kind === "links") {
    return function (this: BaseRecord) {
      return readValue(this[TABLE], column, this[ROW][position]!)
    }
  }
  return function (this: BaseRecord) {
    return this[ROW][position]
  }
}

/** A record that links back to one of its `parents` stands there as its key alone. */
const toPlain = (record: BaseRecord, parents: BaseRecord[]): Record<string, unknown> => {
  const table = record[TABLE]
  const path = [...parents, record]
  const plain = (value: unknown): unknown => {
    if (Array.isArray(value)) return value.map(plain)
    if (!(value instanceof BaseRecord)) return value
    if (!path.includes(value)) return toPlain(value, path)
    const { key } = value[TABLE]
    return { [key.name]: value[ROW][key.position] }
  }
  return Object.fromEntries(
    table.columns.map((column) => [
      column.name,
      plain(readValue(table, column, record[ROW][column.position]!)),
    ]),
  )
}
