import type { Property, RecordDeclaration } from "./types"

export type Key = string | number
export type StoredValue = string | number | boolean | null | readonly (Key | null)[]

/**
 * The stored values of a record: its position in the order of creation, then its properties in the
 * order of their declaration. Rows are never changed, only replaced. Dates are stored as
 * milliseconds, links as keys.
 */
export type Row = readonly StoredValue[]

export type Column = Property & {
  name: string
  /** The property's index in a row. */
  position: number
  /** The default value of new records; `undefined` when the property is required. */
  initial: StoredValue | undefined
}

export const EMPTY_LIST: readonly never[] = Object.freeze([])

export const columnsOf = ({ name: table, properties }: RecordDeclaration): Column[] =>
  Object.entries(properties).map(([name, property], index) => {
    const column: Column = { ...property, name, position: index + 1, initial: undefined }
    if (property.default !== undefined) column.initial = storeValue(column, property.default, table)
    else if (property.optional) column.initial = null
    else if (isList(column)) column.initial = EMPTY_LIST
    return column
  })

export const isList = ({ kind }: Pick<Property, "kind">): boolean =>
  kind === "textList" || kind === "links"

export const isLink = ({ kind }: Pick<Property, "kind">): boolean =>
  kind === "link" || kind === "links"

/** Checks a value and converts it to its stored form. Callers must resolve links themselves. */
export const storeValue = (column: Column, value: unknown, table: string): StoredValue => {
  if (value === null || value === undefined) {
    if (column.optional) return null
    throw new TypeError(`${table}.${column.name} can't be empty`)
  }
  const stored = convert(column, value)
  if (stored === undefined) {
    throw new TypeError(`${table}.${column.name} takes a value of the kind ${column.kind}`)
  }
  return stored
}

/** The stored form of a value, or `undefined` if it doesn't fit the kind. */
export const convert = (
  { kind, nullElements }: Pick<Property, "kind" | "nullElements">,
  value: unknown,
): StoredValue | undefined => {
  switch (kind) {
    case "text":
      return typeof value === "string" ? value : undefined
    case "integer":
      return Number.isFinite(value) ? Math.trunc(value as number) : undefined
    case "double":
      return Number.isFinite(value) ? (value as number) : undefined
    case "boolean":
      return typeof value === "boolean" ? value : undefined
    case "date":
      return toInstant(value)
    case "textList":
      return toTexts(value, nullElements)
    default:
      return undefined
  }
}

const toInstant = (value: unknown): number | undefined => {
  if (!(value instanceof Date) && typeof value !== "string") return undefined
  const instant = new Date(value).getTime()
  return Number.isNaN(instant) ? undefined : instant
}

const toTexts = (value: unknown, nullElements = false): StoredValue | undefined => {
  if (!Array.isArray(value)) return undefined
  const fits = value.every((text) => typeof text === "string" || (nullElements && text === null))
  if (!fits) return undefined
  return value.length ? [...value] : EMPTY_LIST
}
