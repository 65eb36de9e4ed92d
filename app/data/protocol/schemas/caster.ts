/**
 * Record schemas are yup schemas. Casting goes through `cast` and `castInSlices`: yup's own `cast`
 * refuses records with a required field missing, which is for forms to mind. Forms validate with
 * yup's own `schema.validate(value)`, `validateSync` and `isValidSync`.
 */
import { type ArraySchema, array, type ISchema, type ObjectShape, object } from "yup"

export { reach } from "yup"

export interface CastOptions {
  /** Drop the keys that the schema does not declare, at every depth. Else they are copied. */
  dropUndeclared?: boolean
  /** Values that conditions read as "$name". */
  context?: Record<string, unknown>
}

/**
 * The value in the schema's shape: keys renamed, absent values filled with defaults, the others
 * brought to their kind. Raises a `TypeError` for a value that cannot be brought to its kind.
 */
export const cast = <T>(schema: ISchema<T>, value: unknown, options: CastOptions = {}): T =>
  schema.cast(value, {
    assert: "ignore-optionality",
    stripUnknown: options.dropUndeclared,
    context: options.context ?? {},
  }) as T

/**
 * The same as `cast`, for replies that may hold thousands of records: these are cast a slice at a
 * time, and the page draws and answers in between.
 */
export const castInSlices = async <T>(
  schema: ISchema<T>,
  value: unknown,
  options: CastOptions = {},
): Promise<T> => {
  const postponed: RecordList[] = []
  const context = { ...options.context, [POSTPONED]: postponed }
  const result = cast(schema, value, { ...options, context })

  let sliceEnd = performance.now() + SLICE_MS
  // Casting a record may postpone lists inside it, which the loop then reaches too.
  for (const list of postponed) {
    for (const entry of list.entries) {
      if (performance.now() >= sliceEnd) {
        await nextTask()
        sliceEnd = performance.now() + SLICE_MS
      }
      addRecord(list, entry)
    }
  }
  return result
}

/** A record of named fields. `renames` maps keys of the input to field names, applied in order. */
export const record = <Fields extends ObjectShape>(
  fields: Fields,
  renames: Record<string, string> = {},
) =>
  // yup casts and tests fields from the last to the first.
  object(Object.fromEntries(Object.entries(fields).reverse()) as Fields)
    .transform(decodeJson)
    .transform((value) => renameKeys(value, renames))

/** A list without its empty entries (absent, null, false, 0, the empty text). */
export const compactList = <T>(element: ISchema<T>) =>
  array(element).transform(decodeJson).compact()

/** A compact list of received records. One that cannot be cast is left out: the others count. */
export const records = <T>(schema: ISchema<T>) =>
  array()
    .transform(decodeJson)
    .transform((entries, _original, _schema, { stripUnknown, context }) => {
      if (!Array.isArray(entries)) return entries
      const list: RecordList = {
        schema,
        entries: entries.filter(Boolean),
        results: [],
        options: { dropUndeclared: stripUnknown, context },
      }
      const postponed: RecordList[] | undefined = context?.[POSTPONED]
      if (postponed) postponed.push(list)
      else for (const entry of list.entries) addRecord(list, entry)
      return list.results
    }) as unknown as ArraySchema<T[] | undefined, object>

interface RecordList {
  schema: ISchema<unknown>
  entries: unknown[]
  /** Part of the cast value from the start, and filled bit by bit. */
  results: unknown[]
  options: CastOptions
}

const POSTPONED = Symbol("postponed lists")

/** Leaves room for drawing in a frame of 16 ms. */
const SLICE_MS = 8

const addRecord = ({ schema, results, options }: RecordList, entry: unknown) => {
  try {
    results.push(cast(schema, entry, options))
  } catch (error) {
    if (!(error instanceof TypeError)) throw error
  }
}

/** Not a timer: those of a hidden page run once a second at most. */
const nextTask = () =>
  new Promise<void>((resolve) => {
    const { port1, port2 } = new MessageChannel()
    port1.onmessage = () => {
      port1.close()
      resolve()
    }
    port2.postMessage(null)
  })

const decodeJson = (value: unknown) => {
  if (typeof value !== "string") return value
  try {
    return JSON.parse(value)
  } catch {
    return null
  }
}

const renameKeys = (value: unknown, renames: Record<string, string>) => {
  if (typeof value !== "object" || value === null) return value
  const renamed: Record<string, unknown> = { ...value }
  for (const [from, to] of Object.entries(renames)) {
    if (from in renamed) {
      renamed[to] = renamed[from]
      delete renamed[from]
    }
  }
  return renamed
}
