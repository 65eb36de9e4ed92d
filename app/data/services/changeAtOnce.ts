import type { DatabaseClient, RecordOf, RecordValues, Topic } from "@/data/protocol"
import type { TableName } from "@/foundation"
import { forgetRoom } from "./synchronisation/marks"

/**
 * Changes a stored record immediately, and undoes the change if the request fails. If the record is
 * not stored, only the request is sent.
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
  const before = Object.fromEntries(Object.keys(values).map((field) => [field, stored[field]]))
  db.safeBulkSave(() => {
    db.saveHandler(table, [{ ...values, id }])
    // If the client is closed before the request is sent, the next start fetches the true values.
    if (table === "Room") forgetRoom(db, id)
    if (table === "Topic") forgetRoom(db, (record as Topic).roomId)
  })
  const request = send()
  const change = { record, before, request }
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

/**
 * Resolves once the service has confirmed all changes of these fields, or rejects if it has refused
 * one.
 */
export const whenConfirmed = async (
  record: object | undefined,
  fields: readonly string[],
): Promise<void> => {
  const changes = [...running].filter(
    (change) => change.record === record && fields.some((field) => field in change.before),
  )
  await Promise.all(changes.map(({ request }) => request))
}

type Change = {
  record: object
  /** The previous values of the changed fields. */
  before: Record<string, unknown>
  request: Promise<unknown>
}

/** The changes whose requests are running, oldest first. */
const running = new Set<Change>()

/**
 * Returns the values to restore. If the user has changed a field again meanwhile, the newer value
 * stays, and the newer change restores the old value if it fails too.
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
