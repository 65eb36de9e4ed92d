import type { DatabaseClient, RecordOf, RecordValues } from "@/data/protocol"
import type { TableName } from "@/foundation"
import { StoredBefore } from "./StoredBefore"

/**
 * Call this before fetching the ids of all records with a certain flag, for instance of all muted
 * rooms. The returned function sets the flag of exactly these records. Call it inside a transaction.
 */
export const beginFlag = <Table extends TableName, Field extends keyof Values<Table> & string>(
  db: DatabaseClient,
  table: Table,
  field: Field,
  /** The values of the field with and without the flag. */
  [set, unset]: readonly [Values<Table>[Field], Values<Table>[Field]],
) => {
  const before = new StoredBefore(db, table)
  return (ids: readonly string[]): void => {
    const listed = new Set(ids)
    const flagged = [...db.getCollection(table).filtered(`${field} == $0`, set)] as { id: string }[]
    const changes: object[] = [
      ...ids.filter((id) => db.getById(table, id)).map((id) => ({ id, [field]: set })),
      ...flagged.filter(({ id }) => !listed.has(id)).map(({ id }) => ({ id, [field]: unset })),
    ]
    const current = changes.flatMap((change) => before.selectCurrent(change) ?? [])
    db.saveHandler(table, current as Values<Table>[])
  }
}

type Values<Table extends TableName> = RecordValues<RecordOf<Table>>
