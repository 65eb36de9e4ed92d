import type { Column } from "./columns"
import { LiveQueries, type Touched } from "./liveQueries"
import { OpenWrite } from "./openWrite"
import { BaseRecord, ROW, renewView, STORED, TABLE } from "./recordClass"
import { RecordListeners } from "./recordListeners"
import { LiveResults } from "./results"
import { Table } from "./table"
import type { ObjectDatabase, RecordClass, Results, StoredRecord } from "./types"

/** Stores the commits. */
export interface CommitLog {
  /** Queues the records that a commit added, changed or removed, in their current state. */
  add(changed: Iterable<BaseRecord>): void
  flush(): Promise<void>
  close(): Promise<void>
  copyTo(name: string): Promise<void>
}

export class Database implements ObjectDatabase {
  readonly listeners = new RecordListeners()
  /**
   * Increases with each changed row, so that results cached during a write can tell that they are
   * outdated.
   */
  changeCount = 0
  isClosed = false

  readonly #tables: ReadonlyMap<string, Table>
  readonly #queries = new LiveQueries()
  readonly #calls: (() => void)[] = []
  #isCalling = false
  #log: CommitLog | undefined
  #write: OpenWrite | undefined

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
    return this.#write !== undefined
  }

  get hasOpenChanges(): boolean {
    return this.#write !== undefined && this.#write.changes.size > 0
  }

  table(name: string): Table {
    const table = this.#tables.get(name)
    if (!table) throw new Error(`The database has no class ${name}`)
    return table
  }

  /** Starts storing the commits. Before this call they are only kept in memory. */
  keepIn(log: CommitLog): void {
    this.#log = log
  }

  write<T>(action: () => T): T {
    if (this.isClosed) throw new Error("The database is closed")
    if (this.#write) throw new Error("A write is open already")
    const write = new OpenWrite(this)
    this.#write = write
    let result: T
    try {
      result = action()
      if (write.changes.size) this.#log?.add(write.changes.keys())
    } catch (error) {
      write.undo()
      throw error
    } finally {
      this.#write = undefined
    }
    if (write.changes.size) this.#notify(write.changes)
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
    return this.#open.save(this.table(type.declaration.name), values) as StoredRecord as T
  }

  assign(record: BaseRecord, column: Column, value: unknown): void {
    this.#open.assign(record, column, value)
  }

  delete(records: StoredRecord | Iterable<StoredRecord>): void {
    const write = this.#open
    const list = records instanceof BaseRecord ? [records] : [...(records as Iterable<BaseRecord>)]
    for (const record of list) write.delete(record[STORED])
  }

  deleteAll(): void {
    const write = this.#open
    for (const table of this.tables) {
      for (const record of [...table.records.values()]) write.remove(record)
    }
  }

  async flush(): Promise<void> {
    await this.#log?.flush()
  }

  async close(): Promise<void> {
    if (this.isClosed) return
    if (this.#write) throw new Error("The database can't close during a write")
    this.isClosed = true
    this.#calls.length = 0
    this.#queries.clear()
    this.listeners.clear()
    await this.#log?.close()
  }

  async copyTo(name: string): Promise<void> {
    await this.#log?.copyTo(name)
  }

  #notify(changes: Touched): void {
    const touched = withLinking(changes)
    for (const record of touched.keys()) renewView(record)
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
   * Listeners may write. The calls for such a commit are queued behind the pending ones, so that
   * all listeners see the commits in the same order.
   */
  #callListeners(): void {
    if (this.#isCalling) return
    this.#isCalling = true
    for (let call = this.#calls.shift(); call; call = this.#calls.shift()) {
      try {
        call()
      } catch (error) {
        // An error in one listener must not stop the others.
        reportError(error)
      }
    }
    this.#isCalling = false
  }

  get #open(): OpenWrite {
    if (!this.#write) throw new Error("Records change within a write only")
    return this.#write
  }
}

/** Adds the records that link to a changed one, because what they show has changed too. */
const withLinking = (changes: Touched): Touched => {
  const touched = new Map(changes)
  // The map grows during the loop, so this also follows links of links. Each record is added only
  // once, which ends cycles.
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
