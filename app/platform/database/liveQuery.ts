import type { Column, StoredValue } from "./columns"
import type { Condition, SortKey } from "./filterSyntax"
import { comparableValues, compileTest, type RowTest } from "./filterTest"
import { compareWindows, updateMembers } from "./members"
import { compileOrder, type Order } from "./order"
import { type BaseRecord, ROW } from "./recordClass"
import type { LiveResults } from "./results"
import type { Table } from "./table"
import type { CollectionChange } from "./types"

type Members = readonly BaseRecord[]

export type QueryListener = {
  listener: (results: LiveResults, change: CollectionChange) => void
  /** The results object that the listener was added to. It is passed to the listener. */
  results: LiveResults
}

/** A condition that every member meets: the column holds one of the values. */
export type Equality = { column: Column; values: readonly StoredValue[] }

export type QueryDescription = {
  table: Table
  /** Identifies equal queries: contains the filter texts with their values, and the order. */
  name: string
  conditions: readonly { condition: Condition; values: readonly unknown[] }[]
  sort: readonly SortKey[]
  limit?: number | undefined
}

/**
 * The members of one filter in one order, shared by all equal queries. With listeners, each commit
 * updates the members from the records that it touched. Without listeners, such a commit only
 * clears the cached members, and the next read evaluates the query again.
 */
export class LiveQuery {
  readonly listeners = new Set<QueryListener>()
  /** Values that every member has. Commits find the query through one of them. */
  readonly equalities: readonly Equality[]
  /** Whether commits update this query. Otherwise its cached members may be outdated. */
  isWatched = false

  readonly #test: RowTest
  readonly #order: Order
  #members: Members | undefined
  #shown: Members | undefined
  /**
   * The members after the commit that the running listener is called for. A later commit may
   * already have changed them.
   */
  #announced: Members | undefined
  #draft: { version: number; members: Members } | undefined

  constructor(readonly description: QueryDescription) {
    const { table, conditions, sort } = description
    const tests = conditions.map(({ condition, values }) => compileTest(table, condition, values))
    this.#test = tests.length === 1 ? tests[0]! : (row) => tests.every((test) => test(row))
    this.#order = compileOrder(table, sort)
    this.equalities = conditions.flatMap(({ condition, values }) =>
      equalitiesOf(table, condition, values),
    )
  }

  get members(): Members {
    const { database } = this.description.table
    if (database.hasOpenChanges) {
      // During a write, queries include its changes. These may still be undone, so they are cached
      // apart.
      if (this.#draft?.version !== database.changeCount) {
        this.#draft = { version: database.changeCount, members: this.#limit(this.#evaluate()) }
      }
      return this.#draft.members
    }
    this.#draft = undefined
    if (this.#announced) return this.#announced
    this.#members ??= this.#evaluate()
    this.#shown ??= this.#limit(this.#members)
    return this.#shown
  }

  /** Applies a commit. `existing` are the touched records that existed before it. */
  update(touched: Members, existing: Members): CollectionChange | undefined {
    this.#announced = undefined
    if (!this.listeners.size || !this.#members) {
      this.forget()
      return undefined
    }
    const { table, limit } = this.description
    const matching = touched.filter((record) => table.holds(record) && this.#test(record[ROW]))
    const update = updateMembers(this.#members, existing, matching, this.#order)
    if (!update) return undefined
    const before = this.#shown!
    this.#members = update.members
    this.#shown = this.#limit(update.members)
    return limit === undefined
      ? update.change
      : compareWindows(before, this.#shown, new Set(touched))
  }

  addListener(added: QueryListener): void {
    // The next change is described relative to these members, so they must be known now.
    this.#members ??= this.#evaluate()
    this.#shown ??= this.#limit(this.#members)
    const { listener, results } = added
    const isKnown = [...this.listeners].some(
      (known) => known.listener === listener && known.results === results,
    )
    if (!isKnown) this.listeners.add(added)
  }

  /** A listener can also be removed through another results object of the same query. */
  removeListener({ listener, results }: QueryListener): void {
    const known = [...this.listeners].filter((entry) => entry.listener === listener)
    const own = known.find((entry) => entry.results === results) ?? known[0]
    if (own) this.listeners.delete(own)
  }

  /** Finds the members one by one, in no particular order. */
  *scan(): Iterable<BaseRecord> {
    for (const record of this.#candidates()) if (this.#test(record[ROW])) yield record
  }

  forget(): void {
    this.#members = undefined
    this.#shown = undefined
    this.#draft = undefined
  }

  /** Runs `action` while the query returns these members, unless the action writes. */
  showing(members: Members, action: () => void): void {
    this.#announced = members
    try {
      action()
    } finally {
      this.#announced = undefined
    }
  }

  #evaluate(): Members {
    const members: BaseRecord[] = []
    for (const record of this.#candidates()) if (this.#test(record[ROW])) members.push(record)
    return members.sort(this.#order)
  }

  /**
   * The records of the most selective index. A missing index is built only when there is no other.
   */
  #candidates(): Iterable<BaseRecord> {
    const { table } = this.description
    const sizeOf = ({ column, values }: Equality) =>
      values.reduce<number>((sum, value) => sum + table.index(column).count(value), 0)
    const byKey = this.equalities.find(({ column }) => column === table.key)
    if (byKey) return byKey.values.flatMap((key) => table.records.get(key as never) ?? [])
    const indexed = this.equalities.filter(({ column }) => column.indexed)
    const ready = indexed.filter(({ column }) => table.hasIndex(column))
    const [narrowest] = (ready.length ? ready : indexed.slice(0, 1))
      .map((equality) => ({ ...equality, size: sizeOf(equality) }))
      .sort((a, b) => a.size - b.size)
    if (!narrowest || narrowest.size > table.records.size / 2) return table.records.values()
    const index = table.index(narrowest.column)
    return narrowest.values.flatMap((value) => [...index.with(value)])
  }

  #limit(members: Members): Members {
    const { limit } = this.description
    return limit === undefined || members.length <= limit ? members : members.slice(0, limit)
  }
}

const equalitiesOf = (
  table: Table,
  condition: Condition,
  values: readonly unknown[],
): Equality[] => {
  if (condition.kind === "all") {
    return condition.terms.flatMap((term) => equalitiesOf(table, term, values))
  }
  if (condition.kind !== "oneOf" || condition.path.length > 1) return []
  const column = table.column(condition.path[0]!)
  return [{ column, values: [...new Set(comparableValues(column, condition.values, values))] }]
}
