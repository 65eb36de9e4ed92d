import {
  type Column,
  EMPTY_LIST,
  isLink,
  type Key,
  type Row,
  type StoredValue,
  storeValue,
} from "./columns"
import { LiveQueries, type Touched } from "./liveQueries"
import { BaseRecord, ROW, TABLE } from "./recordClass"
import { RecordListeners } from "./recordListeners"
import { LiveResults } from "./results"
import { Table } from "./table"
import type { ObjectDatabase, RecordClass, Results, StoredRecord } from "./types"

/** Where commits go to be kept. */
export interface CommitLog {
  /** Takes the records that a commit added, changed or removed, as they are now. */
  add(changed: Iterable<BaseRecord>): void
  flush(): Promise<void>
  close(): Promise<void>
  copyTo(name: string): Promise<void>
}

export class Database implements ObjectDatabase {
  readonly listeners = new RecordListeners()
  /** Grows with each changed row, so that readers within a write know what is outdated. */
  changeCount = 0
  isClosed = false

  readonly #tables: ReadonlyMap<string, Table>
  readonly #queries = new LiveQueries()
  readonly #calls: (() => void)[] = []
  #isCalling = false
  #log: CommitLog | undefined
  /** The records that the open write changed, each with its row before; none for a new one. */
  #changes: Map<BaseRecord, Row | undefined> | undefined

  constructor(classes: readonly RecordClass[]) {
    this.#tables = new Map(classes.map((type) => [type.declaration.name, new Table(type, this)]))
    for (const table of this.#tables.values()) {
      for (const column of table.linkColumns) {
        this.table(column.target!).linkedFrom.push({ table, column })
      }
    }
  }

  get tables(): Iterable<Table> {
    return this.#tables.values()
  }

  get isInTransaction(): boolean {
    return this.#changes !== undefined
  }

  get hasOpenChanges(): boolean {
    return this.#changes !== undefined && this.#changes.size > 0
  }

  table(name: string): Table {
    const table = this.#tables.get(name)
    if (!table) throw new Error(`The database has no class ${name}`)
    return table
  }

  /** Until then commits stay in memory alone. */
  keepIn(log: CommitLog): void {
    this.#log = log
  }

  write<T>(action: () => T): T {
    if (this.isClosed) throw new Error("The database is closed")
    if (this.#changes) throw new Error("A write is open already")
    const changes = new Map<BaseRecord, Row | undefined>()
    this.#changes = changes
    let result: T
    try {
      result = action()
    } catch (error) {
      this.#undo(changes)
      throw error
    } finally {
      this.#changes = undefined
    }
    if (changes.size) {
      this.#log?.add(changes.keys())
      this.#tell(changes)
    }
    return result
  }

  get<T extends StoredRecord>(type: RecordClass<T>, id: string | number): T | undefined {
    if (this.isClosed) return undefined
    return this.table(type.declaration.name).records.get(id) as T | undefined
  }

  all<T extends StoredRecord>(type: RecordClass<T>): Results<T> {
    const { name } = type.declaration
    const query = this.#queries.find(name, () => {
      return { table: this.table(name), name, conditions: [], sort: [] }
    })
    return new LiveResults(this.#queries, query) as unknown as Results<T>
  }

  save<T extends StoredRecord>(type: RecordClass<T>, values: object): T {
    this.#requireWrite()
    return this.#save(this.table(type.declaration.name), values as never, new Map()) as never
  }

  assign(record: BaseRecord, column: Column, value: unknown): void {
    this.#requireWrite()
    const table = record[TABLE]
    if (!table.holds(record)) throw new Error(`This ${table.name} is deleted`)
    const stored = this.#storeValue(table, column, value, new Map())
    const old = record[ROW]
    if (isSame(old[column.position]!, stored)) return
    if (column.position === table.key.position) {
      throw new Error(`The key of a ${table.name} can't change`)
    }
    this.#replace(record, old.with(column.position, stored))
  }

  delete(records: StoredRecord | Iterable<StoredRecord>): void {
    this.#requireWrite()
    const list = records instanceof BaseRecord ? [records] : [...(records as Iterable<BaseRecord>)]
    for (const record of list) {
      const table = record[TABLE]
      if (!table.holds(record)) continue
      this.#unlink(table, record)
      this.#remove(record)
    }
  }

  deleteAll(): void {
    this.#requireWrite()
    for (const table of this.tables) {
      for (const record of [...table.records.values()]) this.#remove(record)
    }
  }

  async flush(): Promise<void> {
    await this.#log?.flush()
  }

  async close(): Promise<void> {
    if (this.isClosed) return
    if (this.#changes) throw new Error("The database can't close during a write")
    this.isClosed = true
    this.#calls.length = 0
    this.#queries.clear()
    this.listeners.clear()
    await this.#log?.close()
  }

  async copyTo(name: string): Promise<void> {
    await this.#log?.copyTo(name)
  }

  #save(table: Table, values: Record<string, unknown>, saving: Map<object, Key>): BaseRecord {
    const key = storeValue(table.key, values[table.key.name], table.name) as Key
    saving.set(values, key)
    const existing = table.records.get(key)
    // A slice takes no more room than it needs, other ways to copy an array do.
    const row = (existing?.[ROW] ?? table.initialRow).slice()
    let differs = !existing
    for (const column of table.columns) {
      const { name, position } = column
      const value = values[name]
      // One null of the service must not cost the record.
      if (value !== undefined && (value !== null || column.optional)) {
        const stored = this.#storeValue(table, column, value, saving)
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
    this.#noteChange(record, undefined)
    return record
  }

  /** `saving` holds the objects on the way here: objects that link to each other end there. */
  #storeValue(table: Table, column: Column, value: unknown, saving: Map<object, Key>): StoredValue {
    if (!isLink(column) || value === null || value === undefined) {
      return storeValue(column, value, table.name)
    }
    const target = this.table(column.target!)
    const keyOf = (linked: object): Key => {
      const known = saving.get(linked)
      if (known !== undefined) return known
      if (linked instanceof BaseRecord && target.holds(linked)) {
        return linked[ROW][target.key.position] as Key
      }
      return this.#save(target, linked as never, saving)[ROW][target.key.position] as Key
    }
    if (column.kind === "link") return keyOf(value)
    const keys = Array.from(value as Iterable<object>, keyOf)
    return keys.length ? keys : EMPTY_LIST
  }

  /** Takes the record out of all links, so that none leads to a later record with its key. */
  #unlink(table: Table, record: BaseRecord): void {
    const key = record[ROW][table.key.position] as Key
    for (const { table: linking, column } of table.linkedFrom) {
      for (const parent of [...linking.index(column).with(key)]) {
        const value = parent[ROW][column.position]!
        const rest = Array.isArray(value) ? value.filter((linked) => linked !== key) : null
        this.#replace(parent, parent[ROW].with(column.position, rest))
      }
    }
  }

  #replace(record: BaseRecord, row: Row): void {
    const old = record[ROW]
    record[TABLE].replace(record, row)
    this.#noteChange(record, old)
  }

  #remove(record: BaseRecord): void {
    record[TABLE].remove(record)
    this.#noteChange(record, record[ROW])
  }

  #noteChange(record: BaseRecord, before: Row | undefined): void {
    this.changeCount++
    if (!this.#changes!.has(record)) this.#changes!.set(record, before)
  }

  #undo(changes: Touched): void {
    this.changeCount++
    for (const record of changes.keys()) {
      if (record[TABLE].holds(record)) record[TABLE].remove(record)
    }
    for (const [record, before] of changes) {
      if (!before) continue
      record[ROW] = before
      record[TABLE].restore(record)
    }
  }

  #tell(changes: Map<BaseRecord, Row | undefined>): void {
    const touched = withLinking(changes)
    for (const { query, change } of this.#queries.update(touched)) {
      const { members } = query
      for (const added of query.listeners) {
        this.#calls.push(() => {
          if (!query.listeners.has(added)) return
          query.showing(members, () => added.listener(added.results, change))
        })
      }
    }
    this.#calls.push(...this.listeners.callsFor(touched))
    this.#callListeners()
  }

  /**
   * A listener may write. What that changes is told after the calls that wait already, so that
   * everyone hears of the commits in their order.
   */
  #callListeners(): void {
    if (this.#isCalling) return
    this.#isCalling = true
    for (let call = this.#calls.shift(); call; call = this.#calls.shift()) {
      try {
        call()
      } catch (error) {
        // The commit stands and the others wait for their turn.
        reportError(error)
      }
    }
    this.#isCalling = false
  }

  #requireWrite(): void {
    if (!this.#changes) throw new Error("Records change within a write only")
  }
}

/** Adds the records that link to a changed one: what they show has changed too. */
const withLinking = (changes: Touched): Touched => {
  const touched = new Map(changes)
  // The map grows while the loop runs, which follows links of links and ends at cycles.
  for (const record of touched.keys()) {
    const { linkedFrom, key } = record[TABLE]
    for (const { table, column } of linkedFrom) {
      for (const parent of table.index(column).with(record[ROW][key.position]!)) {
        if (!touched.has(parent)) touched.set(parent, parent[ROW])
      }
    }
  }
  return touched
}

const isSame = (a: StoredValue, b: StoredValue): boolean =>
  a === b ||
  (Array.isArray(a) &&
    Array.isArray(b) &&
    a.length === b.length &&
    a.every((element, index) => element === b[index]))
