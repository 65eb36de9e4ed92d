import type { StoredRecord } from "@/platform/database"

/**
 * What can be written to a record: some of its fields. Dates may come as ISO 8601 text, linked
 * records as plain objects, which are then stored too.
 */
export type RecordValues<T> = {
  [Field in Exclude<keyof T, keyof StoredRecord> as T[Field] extends Operation
    ? never
    : Field]?: Written<T[Field]>
}

type Operation = (...values: never[]) => unknown

type Written<T> = T extends Date
  ? Date | string
  : T extends StoredRecord
    ? T | RecordValues<T>
    : T extends readonly (infer Element extends StoredRecord)[]
      ? readonly (Element | RecordValues<Element>)[] | null
      : T extends readonly unknown[]
        ? T | null
        : T
