/*
 * Presents the records that a query matches as a list that stays up to date. Reads fetch the
 * current query first and then its members, and find an empty list once the database is closed.
 * Narrowing leaves the object as it is: it derives a new description and name from those of its
 * query, and wraps the query found under that name.
 */
import type { LiveQueries } from "./liveQueries"
import type { LiveQuery, QueryDescription, QueryListener } from "./liveQuery"
import { type BaseRecord, ROW, readValue, viewOf } from "./recordClass"

type Members = readonly BaseRecord[]
type Listener = QueryListener["listener"]

/** Implements `Results`. Several of these objects can share one live query. */
export class LiveResults {
  #query: LiveQuery

  constructor(
    readonly queries: LiveQueries,
    query: LiveQuery,
  ) {
    this.#query = query
  }

  get length(): number {
    return this.#members.length
  }

  at(index: number): BaseRecord | undefined {
    return this.#members.at(index)
  }

  isValid(): boolean {
    return !this.#query.description.table.database.isClosed
  }

  [Symbol.iterator](): Iterator<BaseRecord> {
    return this.#members[Symbol.iterator]()
  }

  snapshot(): Members {
    // Freezes the array it was given without copying it, so the caller can hold it but not change
    // it.
    return Object.freeze(this.#members)
  }

  views(): Members {
    const members = this.#members
    // The same members array gives the same frozen array of views, so callers can compare results
    // by identity.
    let views = VIEWS.get(members)
    if (!views) {
      views = Object.freeze(members.map(viewOf))
      VIEWS.set(members, views)
    }
    return views
  }

  scan(): Iterable<BaseRecord> {
    return this.isValid() ? this.#query.scan() : []
  }

  map<U>(transform: (record: BaseRecord, index: number) => U): U[] {
    return this.#members.map((record, index) => transform(record, index))
  }

  filtered(text: string, ...values: unknown[]): LiveResults {
    // The values belong to the name, since the same text with other values matches other records.
    // With the value 3, the text is followed by a line with `[3]`.
    const name = values.length ? `${text}\n${nameOf(values)}` : text
    return this.#narrowed(name, ({ conditions, sort: order }) => {
      const { condition, sort, limit } = this.queries.parse(text)
      // Conditions add up over the steps, but a sort in the text replaces the earlier one.
      return {
        conditions: condition ? [...conditions, { condition, values }] : conditions,
        sort: sort.length ? sort : order,
        limit,
      }
    })
  }

  sorted(field: string, descending = false): LiveResults {
    // A dotted field becomes a path: `friend.age` gives `["friend", "age"]`.
    const sort = [{ path: field.split("."), descending }]
    return this.#narrowed(`SORT(${field} ${descending})`, () => ({ sort }))
  }

  min(field: string): unknown {
    return this.#extreme(field, (value, least) => value < least)
  }

  max(field: string): unknown {
    return this.#extreme(field, (value, greatest) => value > greatest)
  }

  update(field: string, value: unknown): void {
    for (const record of this.#members) (record as never as Record<string, unknown>)[field] = value
  }

  addListener(listener: Listener): void {
    const { database } = this.#query.description.table
    if (database.isInTransaction) throw new Error("A listener can't be added during a write")
    this.#live.addListener({ listener, results: this })
  }

  removeListener(listener: Listener): void {
    this.#query.removeListener({ listener, results: this })
  }

  /**
   * Keeps the query that `queries` returns, so that later calls start from that one.
   */
  get #live(): LiveQuery {
    this.#query = this.queries.current(this.#query)
    return this.#query
  }

  get #members(): Members {
    return this.isValid() ? this.#live.members : []
  }

  #narrowed(
    step: string,
    describe: (description: QueryDescription) => Partial<QueryDescription>,
  ): LiveResults {
    const { description } = this.#query
    // A description holds conditions, sort and limit side by side, so it can't express a condition
    // that applies after the limit.
    if (description.limit !== undefined) throw new Error("A limited result can't be narrowed")
    const name = `${description.name}\n${step}`
    const query = this.queries.find(name, () => ({
      ...description,
      ...describe(description),
      name,
    }))
    return new LiveResults(this.queries, query)
  }

  /**
   * Compares the stored values and converts only the one it found. For 3, null, 1, the minimum
   * starts at 3, skips null and ends at 1. Without any value the result is undefined, not null.
   */
  #extreme(field: string, isBeyond: (value: never, found: never) => boolean): unknown {
    const { table } = this.#query.description
    const column = table.column(field)
    let found: unknown = null
    for (const record of this.#members) {
      const value = record[ROW][column.position]
      if (value === null) continue
      if (found === null || isBeyond(value as never, found as never)) found = value
    }
    return found === null ? undefined : readValue(table, column, found as never)
  }
}

/**
 * Cached views, by the members array of a query. A commit that touches a member creates a new
 * array.
 */
const VIEWS = new WeakMap<Members, Members>()

/** Marks dates, so that a date and its text don't get the same name. */
const nameOf = (values: unknown[]) =>
  JSON.stringify(values.map((value) => (value instanceof Date ? [value.getTime()] : value)))

// Access by index, such as `results[0]`, goes through a proxy behind the prototype. The class's own
// members are found before it, so they stay fast.
Object.setPrototypeOf(
  LiveResults.prototype,
  new Proxy(Object.prototype, {
    // The third argument is the object on which the lookup began, so `results[12]` becomes
    // `at(12)`. A negative index doesn't match the pattern and gives undefined, unlike `at(-1)`.
    get: (target, name, results) =>
      typeof name === "string" && /^\d+$/.test(name)
        ? (results as LiveResults).at(Number(name))
        : Reflect.get(target, name, results),
  }),
)
