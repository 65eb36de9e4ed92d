import {
  type Column,
  EMPTY_LIST,
  isLink,
  type Key,
  type Row,
  type StoredValue,
  storeValue,
} from "./columns"
import type { Database } from "./database"
import { BaseRecord, ROW, STORED, TABLE } from "./recordClass"
import type { Table } from "./table"

/**
 * The changes of one commit while it is being made. All changes of records go through this class.
 */
export class OpenWrite {
  /** The changed records with their previous rows; `undefined` for new ones. */
  readonly changes = new Map<BaseRecord, Row | undefined>()

  constructor(readonly database: Database) {}

  /**
   * `saving` contains the objects that are already being saved, which ends the recursion in cyclic
   * links.
   */
  save(table: Table, values: object, saving = new Map<object, Key>()): BaseRecord {
    const given = values as Record<string, unknown>
    const key = storeValue(table.key, given[table.key.name], table.name) as Key
    saving.set(values, key)
    // Save linked objects first: one of them may contain this very record.
    const links = new Map<Column, StoredValue>()
    for (const column of table.linkColumns) {
      const value = given[column.name]
      if (value) links.set(column, this.#saveLinked(column, value, saving))
    }
    const existing = table.records.get(key)
    // `slice` allocates only the memory it needs, unlike other ways to copy an array.
    const row = (existing?.[ROW] ?? table.initialRow).slice()
    let differs = !existing
    for (const column of table.columns) {
      const { name, position } = column
      const value = given[name]
      // An unexpected null from the service must not prevent saving the record.
      if (value !== undefined && (value !== null || column.optional)) {
        const stored = links.get(column) ?? storeValue(column, value, table.name)
        if (existing && isSame(row[position]!, stored)) continue
        row[position] = stored
        differs = true
      } else if (row[position] === undefined) {
        throw new TypeError(`A new ${table.name} needs ${name}`)
      }
    }
    if (existing) {
      if (differs) this.#replace(existing, row)
      return existing
    }
    row[0] = table.nextOrder
    const record = table.add(row)
    this.#note(record, undefined)
    return record
  }

  assign(record: BaseRecord, column: Column, value: unknown): void {
    const table = record[TABLE]
    if (!table.holds(record)) throw new Error(`This ${table.name} is deleted`)
    const stored =
      isLink(column) && value
        ? this.#saveLinked(column, value, new Map())
        : storeValue(column, value, table.name)
    const old = record[ROW]
    if (isSame(old[column.position]!, stored)) return
    if (column.position === table.key.position) {
      throw new Error(`The key of a ${table.name} can't change`)
    }
    this.#replace(record, old.with(column.position, stored))
  }

  delete(record: BaseRecord): void {
    const table = record[TABLE]
    if (!table.holds(record)) return
    // Remove the links to the record, or they would lead to a later one with the same key.
    const key = record[ROW][table.key.position] as Key
    for (const { table: linking, column } of table.linkedFrom) {
      for (const parent of [...linking.index(column).with(key)]) {
        const value = parent[ROW][column.position]!
        const rest = Array.isArray(value) ? value.filter((linked) => linked !== key) : null
        this.#replace(parent, parent[ROW].with(column.position, rest))
      }
    }
    this.remove(record)
  }

  /** Removes a record, but not the links to it. */
  remove(record: BaseRecord): void {
    record[TABLE].remove(record)
    this.#note(record, record[ROW])
  }

  undo(): void {
    this.database.changeCount++
    for (const record of this.changes.keys()) {
      if (record[TABLE].holds(record)) record[TABLE].remove(record)
    }
    for (const [record, before] of this.changes) {
      if (!before) continue
      record[ROW] = before
      record[TABLE].restore(record)
    }
  }

  /** Saves the linked objects and returns their keys. */
  #saveLinked(column: Column, value: unknown, saving: Map<object, Key>): StoredValue {
    const target = this.database.table(column.target!)
    const keyOf = (given: object): Key => {
      const known = saving.get(given)
      if (known !== undefined) return known
      const linked = given instanceof BaseRecord ? given[STORED] : given
      const isStored = linked instanceof BaseRecord && target.holds(linked)
      const record = isStored ? linked : this.save(target, linked, saving)
      return record[ROW][target.key.position] as Key
    }
    if (column.kind === "link") return keyOf(value as object)
    const keys = Array.from(value as Iterable<object>, keyOf)
    return keys.length ? keys : EMPTY_LIST
  }

  #replace(record: BaseRecord, row: Row): void {
    const old = record[ROW]
    record[TABLE].replace(record, row)
    this.#note(record, old)
  }

  #note(record: BaseRecord, before: Row | undefined): void {
    this.database.changeCount++
    if (!this.changes.has(record)) this.changes.set(record, before)
  }
}

const isSame = (a: StoredValue, b: StoredValue): boolean =>
  a === b ||
  (Array.isArray(a) &&
    Array.isArray(b) &&
    a.length === b.length &&
    a.every((element, index) => element === b[index]))
