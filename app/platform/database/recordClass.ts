import { type Column, columnsOf, type Key, type Row, type StoredValue } from "./columns"
import type { Table } from "./table"
import type { Fields, Properties, RecordDeclaration, RecordListener, StoredRecord } from "./types"

/**
 * Creates the base of a record class. Its stored properties can be used like fields of the class, but
 * they can only be assigned inside a write.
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
        this[TABLE].database.assign(this[STORED], column, value)
      },
    })
  }
  return Declared as never
}

export const ROW = Symbol("row")
export const TABLE = Symbol("table")
export const STORED = Symbol("stored")
const VIEW = Symbol("view")

/** A stored record, or a view of one (see `viewOf`). The tables only ever hold stored records. */
export class BaseRecord implements StoredRecord {
  readonly [TABLE]: Table;
  /** Only used by stored records. A view reads the row of its stored record. */
  [ROW]: Row
  /** The record that a view shows. A stored record refers to itself. */
  readonly [STORED]: BaseRecord;
  [VIEW]: BaseRecord | undefined

  constructor(table: Table, row: Row, stored?: BaseRecord) {
    this[TABLE] = table
    this[ROW] = row
    this[STORED] = stored ?? this
    this[VIEW] = undefined
  }

  isValid(): boolean {
    return !this[TABLE].database.isClosed && this[TABLE].holds(this[STORED])
  }

  toJSON(): Record<string, unknown> {
    return toPlain(this[STORED], [])
  }

  addListener(listener: RecordListener<this>): void {
    this[TABLE].database.listeners.add(this[STORED], listener as RecordListener<BaseRecord>)
  }

  removeListener(listener: RecordListener<this>): void {
    this[TABLE].database.listeners.remove(this[STORED], listener as RecordListener<BaseRecord>)
  }
}

/**
 * Returns the object that components use for a record. It reads the same row, but is replaced by a
 * new one after each commit that changed the record or one that it links to. React compares objects
 * by identity, and would miss the change of a stored record, which stays the same object.
 */
export const viewOf = <T extends StoredRecord>(record: T): T => {
  const stored = (record as never as BaseRecord)[STORED]
  stored[VIEW] ??= new stored[TABLE].type(stored[TABLE], NO_ROW, stored)
  return stored[VIEW] as never as T
}

const NO_ROW: Row = []

/** Makes the next `viewOf` return a new object. */
export const renewView = (record: BaseRecord): void => {
  record[VIEW] = undefined
}

/** Converts a stored value to the value that the property returns. */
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
      const value = readValue(this[TABLE], column, this[STORED][ROW][position]!)
      return this[STORED] === this ? value : viewLinked(value)
    }
  }
  return function (this: BaseRecord) {
    return this[STORED][ROW][position]
  }
}

const viewLinked = (value: unknown): unknown => {
  if (value instanceof BaseRecord) return viewOf(value)
  return Array.isArray(value) ? value.map(viewLinked) : value
}

/** A link back to one of the `parents` is reduced to its key, which ends cycles. */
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
