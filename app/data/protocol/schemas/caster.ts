/**
 * The record schemas are yup schemas. Cast records with `cast` or `castInSlices`: yup's own `cast`
 * throws if a required field is missing, which is only useful for forms. Forms use yup's
 * `schema.validate(value)`, `validateSync` and `isValidSync`.
 */

import {
  array,
  type ISchema,
  mixed,
  type ObjectShape,
  object,
  reach as reachField,
  Schema,
} from "yup"
import { safeJSONParse } from "@/foundation"
import "./errorTexts"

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
 * Throws a `TypeError` if a value can't be converted.
 */
export const cast = <T>(schema: ISchema<T>, value: unknown, options: CastOptions = {}): T =>
  schema.cast(value, {
    assert: "ignore-optionality",
    stripUnknown: options.dropUndeclared,
    context: options.context ?? {},
  }) as T

/**
 * Returns the schema of a nested field such as "product.name", for forms that validate a single
 * field.
 */
export const reach = (schema: ISchema<unknown>, path: string) => reachField(schema, path) as Schema

/**
 * The schema of an object. The fields are cast in the given order, so that a default can depend on
 * earlier fields. `renames` maps the keys of the input to field names and is applied in order.
 */
export const record = <Fields extends ObjectShape>(
  fields: Fields,
  renames: Record<string, string> = {},
) =>
  object(
    Object.fromEntries(
      Object.entries(fields)
        .map(([name, field]) => [name, withoutNull(field)])
        // yup casts the fields from the last to the first.
        .reverse(),
    ) as Fields,
  )
    .transform(decodeJson)
    .transform((value) => moveValues(value, renames))

/** A list without empty entries (undefined, null, false, 0 and ""). */
export const compactList = <T>(element: ISchema<T>) =>
  array(element).transform(decodeJson).compact()

/** Casting accepts any value. Validation only accepts the values of the enum. */
export const memberOf = <Value extends string | boolean>(members: Record<string, Value>) =>
  mixed<Value>().oneOf(Object.values(members))

/**
 * A schema that depends on other fields, or on values of the context ("$name"). `choose` is called
 * once for each combination of values.
 */
export const chosenBy = <T, Values extends unknown[]>(
  keys: string[],
  choose: (...values: Values) => ISchema<T>,
) => {
  const schemas = new Map<string, ISchema<T>>()
  return mixed().when(keys, (values) => {
    const key = String(values)
    const schema = schemas.get(key) ?? withoutNull(choose(...(values as Values)))
    schemas.set(key, schema)
    return schema
  }) as unknown as ISchema<T>
}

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

/**
 * Decides what null means. When casting, null clears an optional text or number, and means that
 * there is no record. For other fields that are not nullable, null counts as undefined, so that the
 * default is used. When validating, null always counts as undefined, because forms pass stored
 * records.
 */
const withoutNull = <Field>(field: Field): Field =>
  field instanceof Schema
    ? field.transform((value, _given, { type, spec }, { assert }) => {
        if (value !== null || spec.nullable) return value
        const isValidating = assert === false
        const isOptional = spec.optional && spec.default === undefined
        const isCleared = type === "object" || (isOptional && ["string", "number"].includes(type))
        return isCleared && !isValidating ? null : undefined
      })
    : field
