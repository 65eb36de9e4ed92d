import type { RecordOf, RecordValues, Topic } from "@/data/protocol"
import type { TableName } from "@/foundation"
import type { Api } from "./Api"
import { sendInTurn } from "./sendInTurn"
import { forgetRoom } from "./synchronisation/marks"
import { type RunningChange, runningChanges } from "./synchronisation/runningChanges"

/**
 * Changes a stored record immediately, and undoes the change if the request fails. If the record is
 * not stored, only the request is sent. It waits for earlier changes of the record, because the last
 * one must count.
 */
export const changeAtOnce = <Table extends TableName, Reply>(
  api: Api,
  table: Table,
  id: string,
  values: RecordValues<RecordOf<Table>>,
  send: () => Promise<Reply>,
): Promise<Reply> => {
  const { db } = api
  const record = db.getById(table, id)
  if (!record) return sendChange(api, table, id, send)
  const stored = record.toJSON()
  const before = Object.fromEntries(Object.keys(values).map((field) => [field, stored[field]]))
  const roomId = table === "Room" ? id : table === "Topic" ? (record as Topic).roomId : undefined
  db.safeBulkSave(() => {
    db.saveHandler(table, [{ ...values, id }])
    // If the client is closed before the request is sent, the next start fetches the true values.
    if (roomId) forgetRoom(db, roomId)
  })
  const request = sendChange(api, table, id, send)
  const change = { record, roomId, before, request }
  runningChanges.add(change)
  request.then(
    () => runningChanges.delete(change),
    () => {
      const restored = withoutNewer(change) as RecordValues<RecordOf<Table>>
      runningChanges.delete(change)
      db.safeSave(table, { ...restored, id })
    },
  )
  return request
}

/** Sends a request that changes a record after the earlier ones. */
export const sendChange = <Reply>(
  api: Api,
  table: TableName,
  id: string,
  send: () => Promise<Reply>,
): Promise<Reply> => sendInTurn(api, `${table}.${id}`, send)

/**
 * Resolves once the service has confirmed all changes of these fields, or rejects if it has refused
 * one.
 */
export const whenConfirmed = async (
  record: object | undefined,
  fields: readonly string[],
): Promise<void> => {
  const changes = [...runningChanges].filter(
    (change) => change.record === record && fields.some((field) => field in change.before),
  )
  await Promise.all(changes.map(({ request }) => request))
}

/**
 * Returns the values to restore. If the user has changed a field again meanwhile, the newer value
 * stays, and the newer change restores the old value if it fails too.
 */
const withoutNewer = (change: RunningChange): RunningChange["before"] => {
  const changes = [...runningChanges]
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
