import type { StoredValue } from "./columns"
import type { SortKey } from "./filterSyntax"
import { compilePath } from "./filterTest"
import { type BaseRecord, ROW } from "./recordClass"
import type { Table } from "./table"

export type Order = (a: BaseRecord, b: BaseRecord) => number

/**
 * Records that compare equal are in the order of their creation, or in the reverse order if the
 * last key is descending: of the messages of one moment, the latest comes first then.
 */
export const compileOrder = (table: Table, keys: readonly SortKey[]): Order =>
  keys.reduceRight(
    (next, key) => compileKey(table, key, next),
    keys.at(-1)?.descending ? byCreationDescending : byCreation,
  )

const byCreation: Order = (a, b) => (a[ROW][0] as number) - (b[ROW][0] as number)
const byCreationDescending: Order = (a, b) => byCreation(b, a)

const compileKey = (table: Table, { path, descending }: SortKey, next: Order): Order => {
  const { column, read } = compilePath(table, path)
  const { position } = column
  const compare = column.kind === "text" ? compareTexts : compareNumbers
  const sign = descending ? -1 : 1
  const decide = (first: StoredValue, second: StoredValue, a: BaseRecord, b: BaseRecord) => {
    if (first === second) return next(a, b)
    // Null comes before all other values.
    if (first === null) return -sign
    if (second === null) return sign
    return sign * compare(first, second) || next(a, b)
  }
  if (read) return (a, b) => decide(read(a[ROW]), read(b[ROW]), a, b)
  return (a, b) => decide(a[ROW][position]!, b[ROW][position]!, a, b)
}

const compareNumbers = (a: StoredValue, b: StoredValue) => (a as number) - (b as number)

const compareTexts = (a: StoredValue, b: StoredValue) => collator.compare(a as string, b as string)

/** Sorts "Émile" next to "emil", not after "Zoe". */
const collator = new Intl.Collator()
