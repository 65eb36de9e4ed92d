import type { DatabaseClient, RecordOf } from "@/data/protocol"
import type { TableName } from "@/foundation"
import { changedSince, type RecordState, type StoredRecord, stateOf } from "@/platform/database"
import { getUnconfirmed } from "./runningChanges"

type Key = string | number

/**
 * Remembers what is stored when a request is sent. Until its answer arrives, events and the viewer
 * may change the records. The answer doesn't know these changes yet, so it must not undo them.
 */
export class StoredBefore<Table extends TableName> {
  private readonly known = new Map<Key, Known>()

  constructor(
    private readonly db: DatabaseClient,
    private readonly table: Table,
    /** The stored records that the answer can contain. */
    records: Iterable<RecordOf<Table>> = db.getCollection(table),
    private readonly primaryKey = "id",
  ) {
    for (const record of records as Iterable<StoredRecord>)
      this.known.set(this.keyOf(record), {
        record,
        state: stateOf(record),
        unconfirmed: getUnconfirmed(record),
      })
  }

  /**
   * Returns the received fields, without those that have changed on this device since the request.
   * Returns undefined if the whole received record is outdated: the stored one was created or deleted
   * since the request, or is a newer version.
   */
  selectCurrent<Received extends object>(received: Received): Received | undefined {
    const key = this.keyOf(received)
    const before = this.known.get(key)
    const now: (StoredRecord & Versioned) | undefined = this.db.getById(this.table, key)
    if (before?.record !== now || isOlder(received, now)) return undefined
    if (!before || !now) return received
    const changed = changedSince(now, before.state)
    // If another version of the whole record has arrived, the newer of the two counts.
    const isNewer = changed.includes("modified") && isOlder(now, received)
    const outdated = [...before.unconfirmed, ...(isNewer ? [] : changed)]
    if (!outdated.length) return received
    const current = Object.entries(received).filter(([field]) => !outdated.includes(field))
    return Object.fromEntries(current) as Received
  }

  /**
   * Returns the stored records that a complete answer lacks, because the service has deleted them.
   * Records that were created after the request aren't included.
   */
  selectMissing(received: ReadonlySet<Key>): RecordOf<Table>[] {
    return [...this.known].flatMap(([key, { record }]) =>
      !received.has(key) && record.isValid() ? [record as RecordOf<Table>] : [],
    )
  }

  private keyOf(values: object): Key {
    return (values as Record<string, Key>)[this.primaryKey]!
  }
}

type Known = {
  record: StoredRecord
  state: RecordState
  /** Fields that the viewer was just changing. */
  unconfirmed: readonly string[]
}

type Versioned = { modified?: string | Date | null }

const isOlder = (received: Versioned, stored?: Versioned): boolean =>
  Boolean(
    received.modified &&
      stored?.modified &&
      new Date(received.modified) < new Date(stored.modified),
  )
