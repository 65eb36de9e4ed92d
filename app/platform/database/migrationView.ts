/*
 * Keeps the raw rows of an older version, each with the columns of its own block part, and builds
 * plain objects from them only when the migration asks for a class.
 */
import type { BlockPart } from "./blockContent"
import type { Row } from "./columns"
import { getOrAdd } from "./getOrAdd"
import type { MigrationView } from "./types"

/** The records of an older version, for the migration to the current one. */
export class StoredVersion implements MigrationView {
  readonly #records = new Map<string, { columns: string[]; row: Row }[]>()

  constructor(readonly version: number) {}

  add({ table, columns }: BlockPart, row: Row): void {
    getOrAdd(this.#records, table, () => []).push({ columns, row })
  }

  /**
   * Loading adds rows newest first, so they are sorted by the creation order in `row[0]`.
   */
  all(className: string): Readonly<Record<string, unknown>>[] {
    const records = this.#records.get(className) ?? []
    return records
      .toSorted((a, b) => (a.row[0] as number) - (b.row[0] as number))
      .map(({ columns, row }) => Object.fromEntries(columns.map(readColumn(row))))
  }
}

/**
 * The column at index 0 reads `row[1]`, after the creation order. Null dates stay null, as `new
 * Date(null)` would give 1970.
 */
const readColumn = (row: Row) => (column: string, index: number) => {
  const [name, kind] = column.split(" ")
  const value = row[index + 1]
  const isDate = kind!.startsWith("date") && value !== null
  return [name, isDate ? new Date(value as number) : value] as const
}
