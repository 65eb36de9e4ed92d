import type { Row } from "./columns"
import { type BaseRecord, ROW, STORED, TABLE } from "./recordClass"
import type { StoredRecord } from "./types"

/** The values of a record at some moment. */
export type RecordState = { readonly row: Row }

/** Remembers the current values of a record. This copies nothing, because rows are never changed. */
export const stateOf = (record: StoredRecord): RecordState => ({ row: toBase(record)[ROW] })

/** The names of the properties that have changed since then. */
export const changedSince = (record: StoredRecord, { row: before }: RecordState): string[] => {
  const { [ROW]: now, [TABLE]: table } = toBase(record)
  if (now === before) return []
  return table.columns
    .filter(({ position }) => now[position] !== before[position])
    .map(({ name }) => name)
}

const toBase = (record: StoredRecord): BaseRecord => (record as never as BaseRecord)[STORED]
