import { type Column, columnsOf, isLink, type Key, type Row } from "./columns"
import type { Database } from "./database"
import type { Condition } from "./filterSyntax"
import type { RowTest } from "./filterTest"
import { type BaseRecord, ROW } from "./recordClass"
import type { RecordClass } from "./types"
import { ValueIndex } from "./valueIndex"

/**
 * All records of one class. Each change updates the indexes. Transactions are up to `OpenWrite`.
 */
export class Table {
  readonly name: string
  readonly columns: readonly Column[]
  readonly key: Column
  readonly records = new Map<Key, BaseRecord>()
  /** The columns of all tables that link to this one. */
  readonly linkedFrom: { table: Table; column: Column }[] = []
  readonly linkColumns: readonly Column[]
  /** The default values of new records; `undefined` for required properties. */
  readonly initialRow: Row
  /** The compiled conditions that have no placeholders, see `compileTest`. */
  readonly constantTests = new WeakMap<Condition, RowTest>()
  /** The position of the next new record in the order of creation. */
  nextOrder = 1

  readonly #columnsByName: Map<string, Column>
  readonly #indexes: { position: number; index: ValueIndex }[] = []
  readonly type: new (
    table: Table,
    row: Row,
    stored?: BaseRecord,
  ) => BaseRecord

  constructor(
    type: RecordClass,
    readonly database: Database,
  ) {
    this.type = type as never
    this.name = type.declaration.name
    this.columns = columnsOf(type.declaration)
    this.linkColumns = this.columns.filter(isLink)
    this.initialRow = [0, ...this.columns.map(({ initial }) => initial!)]
    this.#columnsByName = new Map(this.columns.map((column) => [column.name, column]))
    this.key = this.column(type.declaration.primaryKey)
  }

  column(name: string): Column {
    const column = this.#columnsByName.get(name)
    if (!column) throw new Error(`${this.name} has no property ${name}`)
    return column
  }

  holds(record: BaseRecord): boolean {
    return this.records.get(record[ROW][this.key.position] as Key) === record
  }

  add(row: Row): BaseRecord {
    const record = new this.type(this, row)
    this.nextOrder = Math.max(this.nextOrder, (row[0] as number) + 1)
    this.restore(record)
    return record
  }

  restore(record: BaseRecord): void {
    const row = record[ROW]
    this.records.set(row[this.key.position] as Key, record)
    for (const { position, index } of this.#indexes) index.add(row[position]!, record)
  }

  replace(record: BaseRecord, row: Row): void {
    const old = record[ROW]
    record[ROW] = row
    for (const { position, index } of this.#indexes) {
      if (old[position] === row[position]) continue
      index.remove(old[position]!, record)
      index.add(row[position]!, record)
    }
  }

  remove(record: BaseRecord): void {
    const row = record[ROW]
    this.records.delete(row[this.key.position] as Key)
    for (const { position, index } of this.#indexes) index.remove(row[position]!, record)
  }

  hasIndex({ position }: Column): boolean {
    return this.#indexes.some((entry) => entry.position === position)
  }

  /** Builds the index when it is first needed, because many declared ones are never used. */
  index({ position }: Column): ValueIndex {
    const existing = this.#indexes.find((entry) => entry.position === position)
    if (existing) return existing.index
    const index = new ValueIndex()
    for (const record of this.records.values()) index.add(record[ROW][position]!, record)
    this.#indexes.push({ position, index })
    return index
  }
}
