import { type ArraySchema, array, type ISchema } from "yup"
import { nextTask } from "@/foundation"
import { type CastOptions, cast, castEntry, decodeJson, withinList } from "./caster"
import type { FieldOptions } from "./RecordSchema"

/**
 * A list received from the service, without empty entries. An entry that can't be cast is cast by
 * `otherwise`, or left out, so that a single invalid entry doesn't affect the others.
 */
export const receivedList = <T>(element: ISchema<T>, otherwise?: ISchema<NoInfer<T>>) =>
  array()
    .transform(decodeJson)
    .transform((entries, _given, _schema, options: Options) => {
      if (!Array.isArray(entries)) return entries ?? undefined
      const list: List = {
        schemas: otherwise ? [element, otherwise] : [element],
        entries: entries.filter(Boolean),
        results: [],
        options: withinList(options),
      }
      const postponed = options.context?.[POSTPONED]
      if (postponed) postponed.push(list)
      else for (const entry of list.entries) addEntry(list, entry)
      return list.results
    }) as unknown as ArraySchema<T[] | undefined, object>

/**
 * Like `cast`, for replies that can contain thousands of records. The entries of received lists are
 * cast in slices, so that the page stays responsive.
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
  // Nested lists are added to `postponed` during the loop, and are then cast too.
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

/** In ms. Leaves half of each frame for rendering. */
const SLICE_MS = 8

/** The context key for the lists that are cast in slices later. */
const POSTPONED = Symbol("postponed lists")

interface List {
  /** The schemas to try, in this order. */
  schemas: ISchema<unknown>[]
  entries: unknown[]
  /** The cast entries. This list is already part of the result while it is being filled. */
  results: unknown[]
  options: Options
}

type Options = FieldOptions & { context?: { [POSTPONED]?: List[] } }

const addEntry = ({ schemas, results, options }: List, entry: unknown) => {
  results.push(...castEntry(schemas, entry, options))
}
