import { type ArraySchema, array, type ISchema } from "yup"
import { nextTask } from "@/foundation"
import { type CastOptions, cast, decodeJson } from "./caster"

/**
 * A compact list from the service. An entry that cannot be cast is cast by `otherwise`, or else left
 * out: the others count.
 */
export const receivedList = <T>(element: ISchema<T>, otherwise?: ISchema<NoInfer<T>>) =>
  array()
    .transform(decodeJson)
    .transform((entries, _given, _schema, { stripUnknown, context }) => {
      if (!Array.isArray(entries)) return entries ?? undefined
      const list: List = {
        schemas: otherwise ? [element, otherwise] : [element],
        entries: entries.filter(Boolean),
        results: [],
        options: { dropUndeclared: stripUnknown, context },
      }
      const postponed: List[] | undefined = context?.[POSTPONED]
      if (postponed) postponed.push(list)
      else for (const entry of list.entries) addEntry(list, entry)
      return list.results
    }) as unknown as ArraySchema<T[] | undefined, object>

/**
 * The same as `cast`, for replies that may hold thousands of records: the entries of received
 * lists are cast a slice at a time, and the page draws and answers in between.
 */
export const castInSlices = async <T>(
  schema: ISchema<T>,
  value: unknown,
  options: CastOptions = {},
): Promise<T> => {
  const postponed: List[] = []
  const context = { ...options.context, [POSTPONED]: postponed }
  const result = cast(schema, value, { ...options, context })

  let sliceEnd = performance.now() + SLICE_MS
  // An entry may hold lists of its own. They are added while the loop runs, which reaches them too.
  for (const list of postponed) {
    for (const entry of list.entries) {
      if (performance.now() >= sliceEnd) {
        await nextTask()
        sliceEnd = performance.now() + SLICE_MS
      }
      addEntry(list, entry)
    }
  }
  return result
}

/** Leaves room for drawing in a frame of 16 ms. */
const SLICE_MS = 8

/** The key of the cast's context under which lists wait to be cast in slices. */
const POSTPONED = Symbol("postponed lists")

interface List {
  /** The first that can cast an entry is taken. */
  schemas: ISchema<unknown>[]
  entries: unknown[]
  /** Part of the cast value from the start, and filled entry by entry. */
  results: unknown[]
  options: CastOptions
}

const addEntry = ({ schemas, results, options }: List, entry: unknown) => {
  for (const schema of schemas) {
    try {
      const result = cast(schema, entry, options)
      if (result !== null) results.push(result)
      return
    } catch (error) {
      if (!(error instanceof TypeError)) throw error
    }
  }
}
