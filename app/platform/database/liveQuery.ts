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
  /** Those that the listener was added to, and is called with. */
  results: LiveResults
}

/** A condition that every member meets: the column holds one of the values. */
export type Equality = { column: Column; values: readonly StoredValue[] }

export type QueryDescription = {
  table: Table
  /** Tells equal queries: the filter texts with their values, and the order. */
  name: string
  conditions: readonly { condition: Condition; values: readonly unknown[] }[]
  sort: readonly SortKey[]
  limit?: number | undefined
}

/**
 * The members of one filter in one order, shared by all who ask the same. While it has listeners,
 * each commit brings it up to date from the records that the commit touched; without any, a commit
 * that touches it makes it forget its members until someone reads them again.
 */
export class LiveQuery {
  readonly listeners = new Set<QueryListener>()
  /** Every member has these; the first is what commits find the query by. */
  readonly equalities: readonly Equality[]
  /** False while the database keeps no eye on it: it then can't tell whether it is up to date. */
  isWatched = false

  readonly #test: RowTest
  readonly #order: Order
  #members: Members | undefined
  #shown: Members | undefined
  /** What the running listener is told of, though a later commit may have changed it. */
  #told: Members | undefined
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
      // A write reads what it has written; whether that stays is not yet known.
      if (this.#draft?.version !== database.changeCount) {
        this.#draft = { version: database.changeCount, members: this.#limit(this.#evaluate()) }
      }
      return this.#draft.members
    }
    this.#draft = undefined
    if (this.#told) return this.#told
    this.#members ??= this.#evaluate()
    this.#shown ??= this.#limit(this.#members)
    return this.#shown
  }

  /** Takes in a commit. `existing` are those of the touched records that were there before it. */
  update(touched: Members, existing: Members): CollectionChange | undefined {
    this.#told = undefined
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
    // The next change is told against these members.
    this.#members ??= this.#evaluate()
    this.#shown ??= this.#limit(this.#members)
    const { listener, results } = added
    const isKnown = [...this.listeners].some(
      (known) => known.listener === listener && known.results === results,
    )
    if (!isKnown) this.listeners.add(added)
  }

  /** A listener can also be removed through other results of the same query. */
  removeListener({ listener, results }: QueryListener): void {
    const known = [...this.listeners].filter((entry) => entry.listener === listener)
    const own = known.find((entry) => entry.results === results) ?? known[0]
    if (own) this.listeners.delete(own)
  }

  forget(): void {
    this.#members = undefined
    this.#shown = undefined
    this.#draft = undefined
  }

  /** Runs `action` while the query shows these members, unless it writes. */
  showing(members: Members, action: () => void): void {
    this.#told = members
    try {
      action()
    } finally {
      this.#told = undefined
    }
  }

  #evaluate(): Members {
    const members: BaseRecord[] = []
    for (const record of this.#candidates()) if (this.#test(record[ROW])) members.push(record)
    return members.sort(this.#order)
  }

  /** The records of the narrowest index. A missing one is built only when there is no other. */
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
