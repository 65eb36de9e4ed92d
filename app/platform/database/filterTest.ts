/*
 * Turns a parsed filter condition into a function that tells whether one row meets it. Groups and
 * counts compile their inner conditions through the same entry point, while a single condition is
 * split into reading a value along its path and testing that value. Operands are resolved during
 * compilation, so a finished test only reads and compares. Linked records are looked up when the
 * test runs, so it sees their current rows.
 */
import { type Column, convert, isLink, type Key, type Row, type StoredValue } from "./columns"
import type { Comparison, Condition, Operand, Path } from "./filterSyntax"
import { ROW } from "./recordClass"
import type { Table } from "./table"

export type RowTest = (row: Row) => boolean
type ValueTest = (value: StoredValue) => boolean

/**
 * Compiles a condition to a test for rows. `values` replace the placeholders `$0`, `$1`, … Many
 * queries differ only in these values, so the tests of all other conditions are kept.
 */
export const compileTest = (
  table: Table,
  condition: Condition,
  values: readonly unknown[],
): RowTest => {
  // The key is the condition object itself, so only the same parsed object finds its test. Terms
  // of a group pass through here too: in `type == "ADMIN" AND age > $0` the first term is kept
  // although the whole is not.
  const known = table.constantTests.get(condition)
  if (known) return known
  const test = createTest(table, condition, values)
  // A test with placeholders has the values of this call built in. If it were kept, the next query
  // would be answered with them.
  if (isConstant(condition)) table.constantTests.set(condition, test)
  return test
}

/** Whether a condition has no placeholders. */
const isConstant = (condition: Condition): boolean => {
  if ("terms" in condition) return condition.terms.every(isConstant)
  if (condition.kind === "count") return isConstant(condition.condition)
  if ("values" in condition) return condition.values.every(isFixed)
  return isFixed("value" in condition ? condition.value : condition.pattern)
}

/**
 * Null has to be checked first because `typeof null` is "object". Any other object is a
 * placeholder, whose `argument` is the index of its value.
 */
const isFixed = (operand: Operand) => operand === null || typeof operand !== "object"

const createTest = (table: Table, condition: Condition, values: readonly unknown[]): RowTest => {
  if ("terms" in condition) {
    const terms = [...condition.terms].sort((a, b) => costOf(a) - costOf(b))
    const tests = terms.map((term) => compileTest(table, term, values))
    // Without a start value, `reduce` returns a lone test unchanged and throws for an empty list,
    // so a group needs at least one term. Tests a, b, c nest as both(both(a, b), c), so a runs
    // first.
    return tests.reduce(condition.kind === "all" ? both : either)
  }
  if (condition.kind === "count") return compileCount(table, condition, values)
  const { column, read } = compilePath(table, condition.path)
  const test = compileValueTest(column, condition, values)
  if (read) return (row) => test(read(row))
  const { position } = column
  return (row) => test(row[position]!)
}

/**
 * The condition's values in their stored form, without those of another kind: a text never equals a
 * number.
 */
export const comparableValues = (
  column: Column,
  operands: readonly Operand[],
  values: readonly unknown[],
): StoredValue[] =>
  operands.flatMap((operand) => {
    const value = resolveOperand(operand, values)
    // An undefined argument counts as null: `name == $0` then finds the rows without a name.
    if (value === null || value === undefined) return [null]
    // An operand without a stored form disappears through the empty array. `age == "30"` is thus
    // left with no value to compare, so `==` matches no row and `!=` matches every row.
    return (isLink(column) ? (value as Key) : convert(column, value)) ?? []
  })

/**
 * Browsers refuse longer regular expressions. They only occur when a long text is pasted into a
 * search.
 */
const LONGEST_PATTERN = 10_000

type Single = Exclude<Condition, { terms: Condition[] } | { kind: "count" }>

const compileValueTest = (
  column: Column,
  condition: Single,
  values: readonly unknown[],
): ValueTest => {
  switch (condition.kind) {
    case "oneOf":
    case "noneOf": {
      const comparable = comparableValues(column, condition.values, values)
      const wanted = condition.kind === "oneOf"
      const [first] = comparable
      // A null differs from any other value: for `age != 30` it gives `false === false`, so the
      // row matches.
      if (comparable.length === 1) return (value) => (value === first) === wanted
      const set = new Set(comparable)
      return (value) => set.has(value) === wanted
    }
    case "compare": {
      const [limit] = comparableValues(column, [condition.value], values)
      if (limit === undefined || limit === null) return never
      return compareWith(condition.comparison, limit)
    }
    default: {
      const pattern = resolveOperand(condition.pattern, values)
      // A search in a column of another kind finds nothing instead of throwing, as does a
      // placeholder whose value is no text.
      if (column.kind !== "text" || typeof pattern !== "string") return never
      if (pattern.length > LONGEST_PATTERN) return never
      // A malformed MATCHES pattern throws here, before any row is read. The flag `g` must stay
      // out, because `test` would then remember a position from one row to the next.
      const expression = new RegExp(
        SOURCES[condition.kind](pattern),
        condition.ignoreCase ? "iu" : "u",
      )
      return (value) => value !== null && expression.test(value as string)
    }
  }
}

const compareWith = (comparison: Comparison, limit: StoredValue): ValueTest => {
  // The cast only satisfies the type checker: texts arrive here too and are compared by their
  // UTF-16 code units.
  const bound = limit as number
  switch (comparison) {
    case "<":
      // JavaScript treats null as 0 in comparisons, so without the check a missing age would be
      // less than 30.
      return (value) => value !== null && (value as number) < bound
    case "<=":
      return (value) => value !== null && (value as number) <= bound
    case ">":
      return (value) => value !== null && (value as number) > bound
    case ">=":
      return (value) => value !== null && (value as number) >= bound
  }
}

const compileCount = (
  table: Table,
  { path, condition, comparison, count }: Extract<Condition, { kind: "count" }>,
  values: readonly unknown[],
): RowTest => {
  const { column, read } = compilePath(table, path)
  if (column.kind !== "links")
    throw new Error(`${table.name}.${path.join(".")} is no list of links`)
  const target = table.database.table(column.target!)
  const meets = compileTest(target, condition, values)
  const compare =
    comparison === "==" || comparison === "!="
      ? (found: number) => (found === count) === (comparison === "==")
      : compareWith(comparison, count)
  return (row) => {
    const keys = (read ? read(row) : row[column.position]) as readonly Key[] | null
    let found = 0
    for (const key of keys ?? []) {
      // Keys without a stored record are not counted. A key that occurs twice in the list counts
      // twice.
      const record = target.records.get(key)
      if (record && meets(record[ROW])) found++
    }
    return compare(found)
  }
}

/**
 * `read` is only set when the path leads through a link. It returns null when no record is linked.
 */
export const compilePath = (
  table: Table,
  [name, ...rest]: Path,
): { column: Column; read?: (row: Row) => StoredValue } => {
  const column = table.column(name!)
  if (!rest.length) return { column }
  if (column.kind !== "link") throw new Error(`${table.name}.${name} is no link`)
  const target = table.database.table(column.target!)
  const next = compilePath(target, rest)
  const read = next.read ?? ((row: Row) => row[next.column.position]!)
  return {
    column: next.column,
    // Each link adds one lookup. For `author.friend.name`, the outer function finds the author and
    // passes its row to the inner one, which finds the friend and reads the name.
    read: (row) => {
      const record = target.records.get(row[column.position] as Key)
      return record ? read(record[ROW]) : null
    },
  }
}

const resolveOperand = (operand: Operand, values: readonly unknown[]): unknown => {
  if (isFixed(operand)) return operand
  // Checks the number of values, not the value, so an explicit undefined is accepted.
  if (operand.argument >= values.length) throw new Error(`The filter lacks $${operand.argument}`)
  return values[operand.argument]
}

const both =
  (first: RowTest, second: RowTest): RowTest =>
  (row) =>
    first(row) && second(row)
const either =
  (first: RowTest, second: RowTest): RowTest =>
  (row) =>
    first(row) || second(row)
const never = () => false

/** Cheap conditions are tested first, so that few rows are left for text searches. */
const costOf = (condition: Condition): number => {
  // A group is as costly as its most costly term, so `(name LIKE "a*" OR age == 3)` is tested
  // after `type == "USER"`.
  if ("terms" in condition) return Math.max(...condition.terms.map(costOf))
  if (condition.kind === "like" || condition.kind === "contains") return 1
  if (condition.kind === "matches") return 2
  return condition.kind === "count" ? 2 : 0
}

/**
 * Escapes `*` and `?` as well; `wildcards` relies on this and searches for the escaped forms.
 */
const literal = (text: string) => text.replace(/[\\^$.*+?()[\]{}|/]/g, "\\$&")

/** `*` stands for any text, `?` for one character. */
const wildcards = (pattern: string): string =>
  `^${literal(pattern).replaceAll("\\*", "[^]*").replaceAll("\\?", "[^]")}$`
    .replace(/^\^\[\^\]\*/, "")
    .replace(/\[\^\]\*\$$/, "")

/**
 * `wildcards` removes a leading or trailing "any text" together with its anchor: `ann*` becomes
 * `^ann`, and `*ann*` becomes just `ann`. The other two kinds have no anchors, so they match
 * anywhere in the text unless a MATCHES pattern sets its own.
 */
const SOURCES = { like: wildcards, contains: literal, matches: (pattern: string) => pattern }
