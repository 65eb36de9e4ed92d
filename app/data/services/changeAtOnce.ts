import type { DatabaseClient, RecordOf, RecordValues } from "@/data/protocol"
import type { TableName } from "@/foundation"

/**
 * Shows a change of a stored record at once, and takes it back when the request fails. Without the
 * record only the request is sent.
 */
export const changeAtOnce = <Table extends TableName, Request extends Promise<unknown>>(
  db: DatabaseClient,
  table: Table,
  id: string,
  values: RecordValues<RecordOf<Table>>,
  send: () => Request,
): Request => {
  const record = db.getById(table, id)
  if (!record) return send()
  const stored = record.toJSON()
  const change = {
    record,
    before: Object.fromEntries(Object.keys(values).map((field) => [field, stored[field]])),
  }
  db.safeSave(table, { ...values, id })
  const request = send()
  running.add(change)
  request.then(
    () => running.delete(change),
    () => {
      const restored = withoutNewer(change) as RecordValues<RecordOf<Table>>
      running.delete(change)
      db.safeSave(table, { ...restored, id })
    },
  )
  return request
}

type Change = {
  record: object
  /** What the changed fields held. */
  before: Record<string, unknown>
}

/** In the order in which they were made. */
const running = new Set<Change>()

/**
 * The values to put back. Where the user has changed a field again meanwhile, the newer change stays
 * to be seen, and it is the one to put the old value back if it fails too.
 */
const withoutNewer = (change: Change): Change["before"] => {
  const changes = [...running]
  const newer = changes
    .slice(changes.indexOf(change) + 1)
    .filter(({ record }) => record === change.record)
  return Object.fromEntries(
    Object.entries(change.before).filter(([field, value]) => {
      const next = newer.find(({ before }) => field in before)
      if (next) next.before[field] = value
      return !next
    }),
  )
}
