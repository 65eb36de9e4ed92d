import { type AnyObject, type ISchema, ObjectSchema, Schema } from "yup"
import { report } from "@/platform/analytics"

export type FieldOptions = {
  /** False when a form validates: then nothing is refused here, but by the schema's rules. */
  assert?: boolean
  stripUnknown?: boolean
  context?: object
  /** The record that contains the field, as far as it has been cast. */
  parent?: unknown
  path?: string
}

/**
 * The schema of an object. A value that can't be cast counts as absent and leaves a trace in the
 * log, because other users choose many of the values, and a wrong one must not hide a whole room or
 * person. The object is only refused if a required field can't be cast.
 */
export class RecordSchema extends ObjectSchema<AnyObject> {
  /** Replaces yup's own loop over the fields, which ends at the first value that can't be cast. */
  protected override _cast(given: unknown, options: FieldOptions = {}): unknown {
    const value = transform(this, given, options)
    if (typeof value !== "object" || value === null || Array.isArray(value)) return value
    const values = value as AnyObject
    const fields = this.fields as Record<string, Field | undefined>
    const record: AnyObject = {}
    const inner = { ...options, parent: record, path: "" }
    // yup has sorted the names, because defaults and conditions can depend on other fields.
    const { _nodes: names } = this as unknown as { _nodes: readonly string[] }
    for (const name of names) {
      const field = fields[name]
      if (!field) continue
      inner.path = options.path ? `${options.path}.${name}` : name
      const result = castField(field, values[name], inner)
      if (result !== undefined) record[name] = result
    }
    // Without its id, it can't be stored, and neither could the record that contains it.
    const isPart = options.parent !== undefined && given !== undefined && options.assert !== false
    if (isPart && isRequired(fields.id) && record.id === undefined)
      throw new UnreadableValue(`${options.path}.id`)
    // `unknown()` sets this to false.
    if (options.stripUnknown && this.spec.noUnknown !== false) return record
    const undeclared = Object.entries(values).filter(([name]) => !fields[name])
    return undeclared.length ? { ...Object.fromEntries(undeclared), ...record } : record
  }
}

type Field = Pick<ISchema<unknown>, "cast" | "resolve">

/** Applies the renames and conversions of the object itself, and its default. */
const transform = (schema: RecordSchema, given: unknown, options: FieldOptions): unknown => {
  let value = given
  if (given !== undefined)
    for (const change of schema.transforms)
      value = change.call(schema as never, value, given, schema as never, options as never)
  return value === undefined ? schema.getDefault(options) : value
}

const isRequired = (field: Field | undefined) => field instanceof Schema && !field.spec.optional

const castField = (field: Field, given: unknown, options: FieldOptions): unknown => {
  const { parent, context, assert, path = "" } = options
  const schema = field.resolve({ value: given, parent, context })
  // A field can also be a copy of another one.
  if (!(schema instanceof Schema)) return schema.cast(given, options as never)
  const { spec } = schema
  if (spec.strip) return undefined
  try {
    const value = schema.cast(given, options as never)
    if (value === null && !spec.nullable && !isCleared(schema, options))
      return schema.getDefault(options)
    // JSON can contain numbers such as 1e999, which nothing can store.
    if (assert === false || typeof value !== "number" || Number.isFinite(value)) return value
  } catch {
    // The error contains the value, which must not appear in the log.
  }
  const failure = new UnreadableValue(path)
  if (!spec.optional) throw failure
  report(failure, "read a received value")
  return schema.getDefault(options)
}

/**
 * Decides what null means for a field that isn't nullable. When casting, it clears an optional text
 * or number, and means that there is no record. Otherwise it counts as absent, so that the default
 * is used. When validating, it always counts as absent, because forms pass stored records.
 */
const isCleared = ({ type, spec }: Schema, { assert }: FieldOptions): boolean => {
  if (assert === false) return false
  const isOptional = spec.optional && spec.default === undefined
  return type === "object" || (isOptional && (type === "string" || type === "number"))
}

/** Only says where the value is, because the log must not contain it. */
export class UnreadableValue extends TypeError {
  constructor(path?: string) {
    super(path ? `${path} has a value of the wrong kind` : "The value is of the wrong kind")
  }
}
