/**
 * The record schemas are yup schemas. Cast records with `cast` or `castInSlices`: yup's own `cast`
 * throws if a required field is missing, which is only useful for forms. Forms use yup's
 * `schema.validate(value)`, `validateSync` and `isValidSync`.
 */

import {
  type AnyObject,
  type ArraySchema,
  array,
  type ISchema,
  lazy,
  mixed,
  type ObjectShape,
  type object,
  reach as reachField,
  type Schema,
} from "yup"
import { safeJSONParse } from "@/foundation"
import { report } from "@/platform/analytics"
import "./errorTexts"
import { type FieldOptions, RecordSchema, UnreadableValue } from "./RecordSchema"

export interface CastOptions {
  /**
   * Remove keys that the schema doesn't declare, also in nested objects. By default they are kept.
   */
  dropUndeclared?: boolean
  /** Values that conditions can read as "$name". */
  context?: Record<string, unknown>
}

/**
 * Converts a value to the type of the schema: renames keys, adds defaults and converts values.
 * Optional values that can't be converted are left out, see `RecordSchema`. Throws a `TypeError` if
 * a required one can't be converted.
 */
export const cast = <T>(schema: ISchema<T>, value: unknown, options: CastOptions = {}): T => {
  try {
    return schema.cast(value, {
      assert: "ignore-optionality",
      stripUnknown: options.dropUndeclared,
      context: options.context ?? {},
    }) as T
  } catch (error) {
    throw describeFailure(error)
  }
}

/** yup's own errors contain the value, which must not appear in the log. */
const describeFailure = (error: unknown, path?: string): UnreadableValue =>
  error instanceof UnreadableValue ? error : new UnreadableValue(path)

/**
 * Returns the schema of a nested field such as "product.name", for forms that validate a single
 * field. No screen uses this.
 */
export const reach = (schema: ISchema<unknown>, path: string) => reachField(schema, path) as Schema

/**
 * The schema of an object. The fields are cast in the given order, so that a default can depend on
 * earlier fields. `renames` maps the keys of the input to field names and is applied in order.
 */
export const record = <Fields extends ObjectShape>(
  fields: Fields,
  renames: Record<string, string> = {},
) => {
  // yup sorts the fields from the last to the first.
  const shape = Object.fromEntries(Object.entries(fields).reverse())
  return (
    new RecordSchema(shape as never) as unknown as ReturnType<typeof object<AnyObject, Fields>>
  )
    .transform(decodeJson)
    .transform((value) => moveValues(value, renames))
}

/** A short list without empty entries (undefined, null, false, 0 and ""). */
export const compactList = <T>(element: ISchema<T>) =>
  array()
    .transform(decodeJson)
    .transform((entries, _given, _schema, options: FieldOptions) => {
      if (!Array.isArray(entries)) return entries
      const inner = withinList(options)
      return entries.filter(Boolean).flatMap((entry) => castEntry([element], entry, inner))
    }) as unknown as ArraySchema<T[] | undefined, AnyObject>

export const withinList = <Options extends FieldOptions>(options: Options): Options => ({
  ...options,
  path: `${options.path ?? ""}[]`,
})

/**
 * Casts an entry of a list by the first of the schemas that accepts it. If none does, the entry is
 * left out, so that the others aren't affected, and the result is an empty list.
 */
export const castEntry = <T>(
  schemas: readonly ISchema<T>[],
  entry: unknown,
  options: FieldOptions,
): T[] => {
  for (const schema of schemas) {
    try {
      const value = schema.cast(entry, options as never) as T | null
      return value === null ? [] : [value]
    } catch (error) {
      report(describeFailure(error, options.path), "read an entry of a list")
    }
  }
  return []
}

/**
 * Casting also accepts other texts, which may come from a newer service, except for names that every
 * object has: screens would find a function for "constructor" in their tables of texts. Validation
 * only accepts the values of the enum.
 */
export const memberOf = <Value extends string | boolean>(members: Record<string, Value>) => {
  const values = Object.values(members)
  const kind = typeof values[0]
  return mixed<Value>(
    (value): value is Value => typeof value === kind && !(String(value) in {}),
  ).oneOf(values)
}

/**
 * A schema that depends on other fields, or on values of the context ("$name"). `choose` is called
 * once for each combination of values.
 */
export const chosenBy = <T, Values extends unknown[]>(
  keys: string[],
  choose: (...values: Values) => ISchema<T>,
): ISchema<T> => {
  const schemas = new Map<string, ISchema<T>>()
  // Much faster than yup's `when`, which copies the schema for every value.
  const chosen = lazy((_value, { parent, context }: ResolveOptions) => {
    const values = keys.map((key) => (key[0] === "$" ? context?.[key.slice(1)] : parent?.[key]))
    const key = String(values)
    const schema = schemas.get(key) ?? choose(...(values as Values))
    schemas.set(key, schema)
    return schema
  })
  // yup casts these fields first.
  return Object.assign(chosen, { deps: keys.filter((key) => key[0] !== "$") })
}

type ResolveOptions = { parent?: AnyObject; context?: AnyObject }

/** Renames keys. An existing value of the new key is replaced. */
export const moveValues = (value: unknown, renames: Record<string, string>): unknown => {
  if (typeof value !== "object" || value === null) return value
  let result = value as Record<string, unknown>
  for (const [from, to] of Object.entries(renames)) {
    if (from in result) {
      const { [from]: moved, ...others } = result
      result = { ...others, [to]: moved }
    }
  }
  return result
}

/** Parses JSON texts. Invalid JSON becomes null. */
export const decodeJson = (value: unknown): unknown =>
  typeof value === "string" ? (safeJSONParse(value) ?? null) : value
