/**
 * Record schemas are yup schemas. Records are cast with `cast` or `castInSlices`: yup's own `cast`
 * refuses those that lack a required field, which only forms mind. Forms validate with yup's own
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

/** The schema of a nested field, for a form that validates it alone: "product.name". */
export const reach = (schema: ISchema<unknown>, path: string) => reachField(schema, path) as Schema

/**
 * A record of named fields, cast in the order given, so that a default can look at the fields
 * before it. `renames` maps keys of the input to field names, one after the other.
 */
export const record = <Fields extends ObjectShape>(
  fields: Fields,
  renames: Record<string, string> = {},
) =>
  object(
    Object.fromEntries(
      Object.entries(fields)
        .map(([name, field]) => [name, withoutNull(field)])
        // yup goes through the fields from the last to the first.
        .reverse(),
    ) as Fields,
  )
    .transform(decodeJson)
    .transform((value) => moveValues(value, renames))

/** A list without its empty entries (absent, null, false, 0, the empty text). */
export const compactList = <T>(element: ISchema<T>) =>
  array(element).transform(decodeJson).compact()

/** Any value; validation wants one of the enum's. */
export const memberOf = <Value extends string | boolean>(members: Record<string, Value>) =>
  mixed<Value>().oneOf(Object.values(members))

/**
 * The schema that `choose` gives for the cast values of other fields, or of the context for a
 * "$name". It is built once for each set of values.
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

/** Moves values to other keys. A value already there is replaced. */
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

/** Text that is no JSON gives null. */
export const decodeJson = (value: unknown): unknown =>
  typeof value === "string" ? (safeJSONParse(value) ?? null) : value

/**
 * Cast, null clears an optional text or number, and stands for no record. Other fields always hold
 * a value unless declared nullable: for them null counts as absent, and a default may fill it.
 * Forms hand in stored records, where null means absent everywhere.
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
