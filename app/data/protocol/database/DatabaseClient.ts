import { chunkArray, type TableName } from "@/foundation"
import { report, reporting } from "@/platform/analytics"
import {
  deleteDatabase,
  type ObjectDatabase,
  quote,
  type Results,
  type StoredRecord,
} from "@/platform/database"
import { mediaDirectory } from "@/platform/files"
import { Database } from "./Database"
import { classOf, type RecordOf } from "./databaseSchema"
import { deleteCopy } from "./localCopy"
import {
  type AccountDatabaseOptions,
  getDatabaseName,
  openAccountDatabase,
} from "./openAccountDatabase"
import { Query } from "./Query"
import type { RecordValues } from "./recordValues"

type Values<Table extends TableName> = RecordValues<RecordOf<Table>>
type OneOrMore<T> = T | readonly T[] | null | undefined
type SaveHandler<Table extends TableName> = (
  table: Table,
  records: readonly Values<Table>[],
) => void

/**
 * Reads and writes the records of an account. The methods whose names begin with "safe" do nothing
 * if the database is closed, and wait until an open transaction has ended.
 */
export class DatabaseClient extends Database {
  readonly query = Query

  static async open(options: AccountDatabaseOptions): Promise<DatabaseClient> {
    return new DatabaseClient(await openAccountDatabase(options), options.userId)
  }

  constructor(
    instance: ObjectDatabase,
    /** The account to which the records belong. */
    readonly userId: string,
  ) {
    super(instance, getDatabaseName(userId))
  }

  /** Deletes the database of an account that is not open. */
  static deleteStored(userId: string): Promise<void> {
    return deleteDatabase(getDatabaseName(userId))
  }

  /** Creates records, or changes the given fields of existing ones. Invalid records are skipped. */
  save<Table extends TableName>(
    table: Table,
    records: OneOrMore<Values<Table>>,
    handler: SaveHandler<Table> = this.saveHandler,
  ): void {
    if (records) this.write(() => handler(table, toList(records)))
  }

  safeSave<Table extends TableName>(
    table: Table,
    records: OneOrMore<Values<Table>>,
    handler?: SaveHandler<Table>,
  ): void {
    this.defer(() => this.save(table, records, handler))
  }

  /**
   * Calls `condition` inside the transaction. It decides whether to call `save`. If it throws,
   * nothing is stored.
   */
  saveWithConditions<Table extends TableName>(
    table: Table,
    records: OneOrMore<Values<Table>>,
    condition: (save: () => void) => void,
  ): void {
    this.write(() => condition(() => records && this.saveHandler(table, toList(records))))
  }

  safeSaveWithConditions<Table extends TableName>(
    table: Table,
    records: OneOrMore<Values<Table>>,
    condition: (save: () => void) => void,
  ): void {
    this.defer(() => this.saveWithConditions(table, records, condition))
  }

  safeBulkSave(action: () => void): void {
    this.defer(() => this.write(action))
  }

  /** Saves a list, or the values of a map or object. Each transaction contains `size` records. */
  saveAll<Table extends TableName>(
    table: Table,
    values: Collection<Values<Table> | null | undefined>,
    { size = 100_000, handler }: { size?: number; handler?: SaveHandler<Table> } = {},
  ): void {
    const records = valuesOf(values).filter((value) => value !== null && value !== undefined)
    for (const chunk of chunkArray(records, size)) this.safeSave(table, chunk, handler)
  }

  /** Deletes the records of a room immediately. Resolves when its files are deleted too. */
  async removeRoom(roomId: string): Promise<void> {
    const attachments = this.getCollection("Attachment").filtered("roomId == $0", roomId)
    const deletions = attachments
      .map(({ path }) => path)
      .filter(isCachedFile)
      .map((path) => deleteCopy(path).catch(reporting("delete a file of a room")))
    for (const table of TABLES_OF_A_ROOM) {
      this.deleteObject(this.getCollection(table).filtered("roomId == $0", roomId))
    }
    this.delete("Room", roomId)
    await Promise.all(deletions)
  }

  /**
   * Finds records with a field that contains the text, ignoring case. `additionalQuery` is appended
   * to the query, for instance "AND …" or "SORT(…)".
   */
  fullTextSearch<Table extends TableName>({
    collection,
    fieldNames,
    searchValue,
    additionalQuery = "",
  }: {
    collection: Table
    fieldNames: readonly string[]
    searchValue: string
    additionalQuery?: string
  }): Results<RecordOf<Table>> {
    const text = quote(searchValue)
    const contains = fieldNames.map((field) => `${field} CONTAINS[c] ${text}`).join(" OR ")
    return this.getCollection(collection).filtered(`(${contains}) ${additionalQuery}`)
  }

  /** Saves records inside a transaction. */
  readonly saveHandler = <Table extends TableName>(
    table: Table,
    records: readonly Values<Table>[],
  ): void => {
    for (const values of records) {
      try {
        const record: AfterSave = this.instance.save(classOf(table), values)
        record.post?.(values)
      } catch (error) {
        // Skip this record and store the others.
        report(error, `store a record of the table ${table}`)
      }
    }
  }

  /** Runs the write now, or after the open transaction. In that case its errors are reported. */
  private defer(write: () => void): void {
    if (!this.connected) return
    if (!this.isInTransaction) {
      write()
      return
    }
    setTimeout(() => {
      try {
        this.defer(write)
      } catch (error) {
        report(error, "store records later")
      }
    }, 50)
  }
}

/**
 * Only cached files may be deleted. Older versions stored paths that were received from other
 * users, who must not choose which files are deleted. The names of cached files contain "_", the
 * names of folders don't.
 */
const isCachedFile = (path: string | null): path is string =>
  Boolean(path?.startsWith(`${mediaDirectory}/`) && path.split("/").at(-1)!.includes("_"))

/**
 * A record class can have a `post` method, which is called after a save in the same transaction.
 */
type AfterSave = StoredRecord & { post?(values: object): void }

type Collection<T> = readonly T[] | ReadonlyMap<unknown, T> | Readonly<Record<string, T>>

const valuesOf = <T>(values: Collection<T>): T[] =>
  values instanceof Map ? [...values.values()] : Object.values(values)

const toList = <T>(records: T | readonly T[]): readonly T[] =>
  Array.isArray(records) ? records : [records as T]

const TABLES_OF_A_ROOM = [
  "Topic",
  "FeedPost",
  "Attachment",
  "Reaction",
  "MessageStatistic",
  "Message",
] as const
