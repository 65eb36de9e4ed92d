import type { StoredRecord } from "@/platform/database"
import type { SyncMark } from "./SyncMark"

/**
 * The values that can be saved to a record: some or all of its fields. Dates can be ISO 8601 texts,
 * and linked records plain objects, which are then stored too.
 */
export type RecordValues<T> = {
  [Field in Exclude<keyof T, keyof StoredRecord> as T[Field] extends Operation
    ? never
    : Field]?: Written<T[Field]>
}

type Operation = (...values: never[]) => unknown

type Written<T> = T extends SyncMark
  ? SyncMark
  : T extends Date
    ? Date | string
    : T extends StoredRecord
      ? T | RecordValues<T>
      : T extends readonly (infer Element extends StoredRecord)[]
        ? readonly (Element | RecordValues<Element>)[] | null
        : T extends readonly unknown[]
          ? T | null
          : T
