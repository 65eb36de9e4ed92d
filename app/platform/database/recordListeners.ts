/*
 * Keeps the listeners of single records and turns each commit into a list of calls. The touched
 * records arrive with their earlier rows; the change is worked out at once from the earlier and
 * the current row, while the calls are left to whoever asked for them. A record has an entry only
 * as long as it has a listener.
 */
import { isLink, type Key, type Row } from "./columns"
import { getOrAdd } from "./getOrAdd"
import type { Touched } from "./liveQueries"
import { type BaseRecord, ROW, TABLE } from "./recordClass"
import type { RecordChange, RecordListener } from "./types"

type Listener = RecordListener<BaseRecord>

/** The listeners of single records. */
export class RecordListeners {
  readonly #listeners = new Map<BaseRecord, Set<Listener>>()

  add(record: BaseRecord, listener: Listener): void {
    getOrAdd(this.#listeners, record, () => new Set()).add(listener)
  }

  remove(record: BaseRecord, listener: Listener): void {
    const listeners = this.#listeners.get(record)
    listeners?.delete(listener)
    if (!listeners?.size) this.#listeners.delete(record)
  }

  clear(): void {
    this.#listeners.clear()
  }

  /** The listener calls for a commit. A listener that is removed before its turn is skipped. */
  callsFor(touched: Touched): (() => void)[] {
    const calls: (() => void)[] = []
    for (const [record, listeners] of this.#listeners) {
      if (!touched.has(record)) continue
      const change = describeChange(record, touched)
      for (const listener of listeners) {
        calls.push(() => {
          if (this.#listeners.get(record)?.has(listener)) listener(record, change)
        })
      }
    }
    return calls
  }
}

const describeChange = (record: BaseRecord, touched: Touched): RecordChange => {
  const table = record[TABLE]
  const now = record[ROW]
  // Without an earlier row, positions read as undefined, so columns count as changed even where
  // the new value is null.
  const before: Row = touched.get(record) ?? []
  const changed = table.columns.filter((column) => {
    const value = now[column.position]!
    if (before[column.position] !== value) return true
    if (!isLink(column) || value === null) return false
    const target = table.database.table(column.target!)
    // A link with the same key still counts as changed if its target was touched. The target's own
    // links aren't followed.
    return [value].flat().some((key) => touched.has(target.records.get(key as Key)!))
  })
  return { deleted: !table.holds(record), changedProperties: changed.map(({ name }) => name) }
}
