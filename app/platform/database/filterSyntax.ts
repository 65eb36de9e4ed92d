/** A placeholder such as `$0`, whose value is passed beside the filter text. */
export type Argument = { argument: number }
export type Operand = string | number | boolean | null | Argument
export type Comparison = "<" | "<=" | ">" | ">="

/** The property names that lead to a value, through linked records if there are several. */
export type Path = string[]

export type Condition =
  | { kind: "all" | "any"; terms: Condition[] }
  /** The value equals one of `values`, or none of them. */
  | { kind: "oneOf" | "noneOf"; path: Path; values: Operand[] }
  | { kind: "compare"; path: Path; comparison: Comparison; value: Operand }
  | { kind: "like" | "contains" | "matches"; path: Path; pattern: Operand; ignoreCase: boolean }
  /** Compares the number of linked records that meet the condition. */
  | {
      kind: "count"
      path: Path
      condition: Condition
      comparison: Comparison | "==" | "!="
      count: number
    }

export type SortKey = { path: Path; descending: boolean }

export type Filter = { condition?: Condition; sort: SortKey[]; limit?: number }

/** Quotes a text for use in a filter, and escapes the quotes inside. */
export const quote = (text: string): string => `"${text.replace(/["\\]/g, "\\$&")}"`

/**
 * Reads a filter text, such as
 * `roomId == "a" AND (state != $0 OR author.name LIKE[c] "*ann*") SORT(created DESC) LIMIT(5)`.
 */
export const parseFilter = (text: string): Filter => {
  const tokens = new Tokens(text)
  const filter: Filter = { sort: [] }
  if (!tokens.atEnd && !tokens.is("SORT", "LIMIT")) filter.condition = readAny(tokens)
  // `SORT` and `LIMIT` may come in either order, and a repeated one replaces the earlier. Whatever
  // else is left over, such as a surplus `)`, fails because `LIMIT` is expected.
  while (!tokens.atEnd) {
    if (tokens.take("SORT")) filter.sort = readSort(tokens)
    else {
      tokens.expect("LIMIT")
      tokens.expect("(")
      filter.limit = tokens.number()
      tokens.expect(")")
    }
  }
  return filter
}

/**
 * `OR` binds more loosely than `AND`, because each of its terms is read by `readAll`: `a == 1 OR b
 * == 2 AND c == 3` becomes an `any` of the first test and an `all` of the other two.
 */
const readAny = (tokens: Tokens): Condition => {
  const terms = [readAll(tokens)]
  while (tokens.take("OR")) terms.push(readAll(tokens))
  return combine("any", terms)
}

const readAll = (tokens: Tokens): Condition => {
  const terms = [readTerm(tokens)]
  while (tokens.take("AND")) terms.push(readTerm(tokens))
  return combine("all", terms)
}

const readTerm = (tokens: Tokens): Condition => {
  if (tokens.take("(")) {
    const condition = readAny(tokens)
    tokens.expect(")")
    return condition
  }
  // This has to come before the path, since `SUBQUERY` would be read as a property name.
  if (tokens.take("SUBQUERY")) return readCount(tokens)
  const path = tokens.path()
  const operator = tokens.next()
  const kind = SEARCHES[operator]
  if (kind) {
    const ignoreCase = tokens.take("[c]")
    return { kind, path, pattern: tokens.operand(), ignoreCase }
  }
  if (operator === "==") return { kind: "oneOf", path, values: [tokens.operand()] }
  if (operator === "!=") return { kind: "noneOf", path, values: [tokens.operand()] }
  if (!isComparison(operator)) return tokens.fail("a comparison")
  return { kind: "compare", path, comparison: operator, value: tokens.operand() }
}

/** `MATCHES` looks for a regular expression anywhere in the text. */
const SEARCHES: Partial<Record<string, "like" | "contains" | "matches">> = {
  LIKE: "like",
  CONTAINS: "contains",
  MATCHES: "matches",
}

/** `SUBQUERY(invites, $invite, $invite.state == "PAID").@count > 0` */
const readCount = (tokens: Tokens): Condition => {
  tokens.expect("(")
  const path = tokens.path()
  tokens.expect(",")
  const variable = tokens.next()
  tokens.expect(",")
  const condition = withoutVariable(readAny(tokens), variable)
  tokens.expect(")")
  tokens.expect(".@count")
  const comparison = tokens.next()
  if (comparison !== "==" && comparison !== "!=" && !isComparison(comparison)) {
    return tokens.fail("a comparison")
  }
  return { kind: "count", path, condition, comparison, count: tokens.number() }
}

/**
 * Makes the paths of a subquery relative to the linked record: with the variable `$invite`,
 * `$invite.state` is split into `$invite` and `state`, and only `state` remains. Paths that begin
 * with another name are kept.
 */
const withoutVariable = (condition: Condition, variable: string): Condition => {
  if ("terms" in condition) {
    const terms = condition.terms.map((term) => withoutVariable(term, variable))
    return { ...condition, terms }
  }
  const [first, ...path] = condition.path
  return first === variable ? { ...condition, path } : condition
}

const readSort = (tokens: Tokens): SortKey[] => {
  const keys: SortKey[] = []
  tokens.expect("(")
  do {
    const path = tokens.path()
    const descending = tokens.take("DESC")
    if (!descending) tokens.take("ASC")
    keys.push({ path, descending })
  } while (tokens.take(","))
  tokens.expect(")")
  return keys
}

/**
 * Combines terms. Equality tests of one property are merged into a list of values, so that a filter
 * with a thousand ids takes a single set lookup. Searches that differ only in case are merged too.
 */
const combine = (kind: "all" | "any", terms: Condition[]): Condition => {
  if (terms.length === 1) return terms[0]!
  // `a == 1 OR a == 2` becomes one test for 1 or 2, and `a != 1 AND a != 2` one for neither. The
  // opposite pairs must stay apart: `a == 1 AND a == 2` can't be met by a single value, while a
  // merged list would accept both.
  const mergeable = kind === "any" ? "oneOf" : "noneOf"
  const merged = new Map<string, Condition>()
  const joined: Condition[] = []
  for (const term of terms) {
    const name = mergingName(term, mergeable)
    const earlier = name === undefined ? undefined : merged.get(name)
    if (earlier && "values" in earlier && "values" in term) {
      for (const value of term.values) earlier.values.push(value)
    }
    // A repeated search has no `values` and is dropped, as the earlier one finds the same.
    if (earlier) continue
    joined.push(term)
    if (name !== undefined) merged.set(name, term)
  }
  return joined.length === 1 ? joined[0]! : { kind, terms: joined }
}

/**
 * Terms with the same name are merged; `undefined` keeps a term separate. `MATCHES` isn't included
 * because lower case can change a regular expression: `\S` would become `\s`, its opposite.
 */
const mergingName = (term: Condition, mergeable: "oneOf" | "noneOf"): string | undefined => {
  if (term.kind === mergeable) return term.path.join(".")
  if ((term.kind === "like" || term.kind === "contains") && term.ignoreCase) {
    const { pattern } = term
    const text = typeof pattern === "string" ? pattern.toLowerCase() : JSON.stringify(pattern)
    return `${term.kind} ${term.path.join(".")} ${text}`
  }
}

const isComparison = (text: string): text is Comparison =>
  text === "<" || text === "<=" || text === ">" || text === ">="

/**
 * The order of the alternatives matters: `$0` has to be tried as a placeholder before the word
 * pattern, which would accept it too, and `<=` before the single `<`. With the sticky flag a match
 * must begin exactly at `lastIndex`, so an unknown sign is noticed instead of skipped.
 */
const TOKEN =
  /\s*(?:"((?:[^"\\]|\\.)*)"|'((?:[^'\\]|\\.)*)'|(-?\d+(?:\.\d+)?)|(\$\d+)|([$\w]+(?:\.\w+)*|\.@count|\[c\]|[=!<>]=|[<>(),]))/sy

/**
 * Holds one token at a time, the next to be read. It is in at most one of the four fields, by its
 * sort; `#start` and `#end` enclose it with the spaces before it. Methods that accept the token
 * move on, so callers test first and read afterwards.
 */
class Tokens {
  #end = 0
  #start = 0
  #quoted: string | undefined
  #number: string | undefined
  #argument: string | undefined
  #word: string | undefined

  constructor(readonly text: string) {
    this.#advance()
  }

  get atEnd(): boolean {
    return this.#start === this.text.length
  }

  is(...words: string[]): boolean {
    return this.#word !== undefined && words.includes(this.#word)
  }

  take(word: string): boolean {
    if (this.#word !== word) return false
    this.#advance()
    return true
  }

  expect(word: string): void {
    if (!this.take(word)) this.fail(word)
  }

  next(): string {
    const word = this.#word ?? this.fail("a word")
    this.#advance()
    return word
  }

  path(): Path {
    if (!this.#word || !/^[$\w]/.test(this.#word)) return this.fail("a property")
    return this.next().split(".")
  }

  number(): number {
    const number = Number(this.#number ?? this.fail("a number"))
    this.#advance()
    return number
  }

  operand(): Operand {
    if (this.#number !== undefined) return this.number()
    let value: Operand
    // Reverses `quote`: `\"` becomes `"`. Other backslashes, as in `\d`, stay for the regular
    // expression.
    if (this.#quoted !== undefined) value = this.#quoted.replace(/\\(["'\\])/g, "$1")
    else if (this.#argument) value = { argument: Number(this.#argument.slice(1)) }
    else if (this.#word === "true" || this.#word === "false") value = this.#word === "true"
    else if (this.#word === "null") value = null
    else return this.fail("a value")
    this.#advance()
    return value
  }

  /**
   * The filter text is left out of the message, because it can contain what a user searched for.
   */
  fail(expected: string): never {
    throw new SyntaxError(`The filter needs ${expected} at position ${this.#start}`)
  }

  #advance(): void {
    this.#start = this.#end
    // The pattern is shared by all filters and keeps its position between searches, so it is set
    // each time. In `id == 5` the first token ends at 2, the next search starts there and ends at
    // 5, after the space and `==`.
    TOKEN.lastIndex = this.#end
    const match = TOKEN.exec(this.text)
    // Remaining spaces are the end of the text, not a mistake. `#start` then moves to the end too,
    // which is what `atEnd` tests.
    if (!match && this.text.slice(this.#end).trim()) this.fail("a known sign")
    this.#end = match ? TOKEN.lastIndex : this.text.length
    if (!match) this.#start = this.#end
    const [, double, single, number, argument, word] = match ?? []
    this.#quoted = double ?? single
    this.#number = number
    this.#argument = argument
    this.#word = word
  }
}
