import type { Row, StoredValue } from "./columns"
import { type Filter, parseFilter } from "./filterSyntax"
import { getOrAdd } from "./getOrAdd"
import { type Equality, LiveQuery, type QueryDescription } from "./liveQuery"
import { type BaseRecord, ROW, TABLE } from "./recordClass"
import type { Table } from "./table"
import type { CollectionChange } from "./types"

/** The records that a commit changed, and those that link to them, each with its previous row. */
export type Touched = ReadonlyMap<BaseRecord, Row | undefined>

type ChangedQuery = { query: LiveQuery; change: CollectionChange }

/** Above this number of cached queries, those without listeners are dropped. */
const KEPT_QUERIES = 4000

/** The same for queries with long filters. One for the members of a large room takes 0.5 MB. */
const KEPT_LONG_QUERIES = 8
const LONG = 10_000

/** The cached queries. It finds those affected by a commit without testing each of them. */
export class LiveQueries {
  readonly #queries = new Map<string, LiveQuery>()
  readonly #longQueries = new Set<LiveQuery>()
  readonly #filters = new Map<string, Filter>()
  readonly #watches = new Map<Table, TableWatch>()

  /**
   * Finds a query by its name. `describe` is only called for a new one, and returns the same name.
   */
  find(name: string, describe: () => QueryDescription): LiveQuery {
    return this.#queries.get(name) ?? this.#watch(new LiveQuery(describe()))
  }

  /** Caches only filters with placeholders: others contain their values and are rarely repeated. */
  parse(text: string): Filter {
    if (!text.includes("$0")) return parseFilter(text)
    return getOrAdd(this.#filters, text, () => parseFilter(text))
  }

  /** Returns the query or, if it has been dropped from the cache, the one that replaces it. */
  current(query: LiveQuery): LiveQuery {
    if (query.isWatched) return query
    return this.#queries.get(query.description.name) ?? this.#watch(query)
  }

  /** Updates the queries after a commit. Returns the changed ones that have listeners. */
  update(touched: Touched): ChangedQuery[] {
    const concerned = new Map<LiveQuery, { touched: BaseRecord[]; existing: BaseRecord[] }>()
    for (const [record, before] of touched) {
      const watch = this.#watches.get(record[TABLE])
      if (!watch) continue
      for (const query of watch.concernedBy(record, before)) {
        const records = getOrAdd(concerned, query, () => ({ touched: [], existing: [] }))
        // A query for several values can be found twice: by the old value and by the new one.
        if (records.touched.at(-1) === record) continue
        records.touched.push(record)
        if (before) records.existing.push(record)
      }
    }
    return [...concerned].flatMap(([query, { touched, existing }]) => {
      const change = query.update(touched, existing)
      return change ? { query, change } : []
    })
  }

  clear(): void {
    for (const query of this.#queries.values()) {
      query.listeners.clear()
      query.forget()
    }
  }

  #watch(query: LiveQuery): LiveQuery {
    const { table, name } = query.description
    const isLong = name.length > LONG
    if (isLong && this.#longQueries.size >= KEPT_LONG_QUERIES) {
      this.#dropUnused(this.#longQueries, 1)
    }
    if (this.#queries.size >= KEPT_QUERIES) {
      this.#dropUnused(this.#queries.values(), KEPT_QUERIES / 2)
    }
    getOrAdd(this.#watches, table, () => new TableWatch(table)).add(query)
    query.isWatched = true
    this.#queries.set(name, query)
    if (isLong) this.#longQueries.add(query)
    return query
  }

  /** Drops up to `count` queries, beginning with the oldest. */
  #dropUnused(queries: Iterable<LiveQuery>, count: number): void {
    let left = count
    for (const query of queries) {
      if (!left) return
      if (query.listeners.size) continue
      const { table, name } = query.description
      this.#queries.delete(name)
      this.#longQueries.delete(query)
      this.#watches.get(table)?.remove(query)
      query.isWatched = false
      query.forget()
      left--
    }
  }
}

/** The queries of one table, indexed by a value that all their members have. */
class TableWatch {
  readonly #byValue = new Map<number, Map<StoredValue, Set<LiveQuery>>>()
  readonly #others = new Set<LiveQuery>()

  constructor(readonly table: Table) {}

  add(query: LiveQuery): void {
    const equality = this.#narrowest(query)
    if (!equality) {
      this.#others.add(query)
      return
    }
    const queries = getOrAdd(this.#byValue, equality.column.position, () => new Map())
    for (const value of equality.values) getOrAdd(queries, value, () => new Set()).add(query)
  }

  remove(query: LiveQuery): void {
    this.#others.delete(query)
    const equality = this.#narrowest(query)
    const queries = equality && this.#byValue.get(equality.column.position)
    for (const value of equality?.values ?? []) {
      const watching = queries?.get(value)
      watching?.delete(query)
      if (!watching?.size) queries?.delete(value)
    }
  }

  /** The queries that may have contained the record before the commit, or may contain it now. */
  *concernedBy(record: BaseRecord, before: Row | undefined): Iterable<LiveQuery> {
    yield* this.#others
    const now = record[ROW]
    for (const [position, queries] of this.#byValue) {
      const value = now[position]!
      yield* queries.get(value) ?? []
      const earlier = before?.[position]
      if (earlier !== undefined && earlier !== value) yield* queries.get(earlier) ?? []
    }
  }

  #narrowest({ equalities }: LiveQuery): Equality | undefined {
    return (
      equalities.find(({ column }) => column === this.table.key) ??
      equalities.find(({ column }) => column.indexed) ??
      equalities[0]
    )
  }
}
