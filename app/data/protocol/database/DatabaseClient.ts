import { chunkArray, type TableName } from "@/foundation"
import { deleteDatabase, quote, type Results, type StoredRecord } from "@/platform/database"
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
 * What the client reads and writes of an account. The saves whose names begin with "safe" do
 * nothing once the database is closed, and wait while a transaction is open.
 */
export class DatabaseClient extends Database {
  readonly query = Query

  static async open(options: AccountDatabaseOptions): Promise<DatabaseClient> {
    return new DatabaseClient(await openAccountDatabase(options), getDatabaseName(options.userId))
  }

  /** For an account that is not open here. */
  static deleteStored(userId: string): Promise<void> {
    return deleteDatabase(getDatabaseName(userId))
  }

  /**
   * Creates the records, or changes those of their fields that are given. One that can't be stored
   * is left out.
   */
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

  /** The condition decides within the transaction whether to call `save`; raising cancels it. */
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

  /** Saves a list, or the values of a map or object, `size` of them in one transaction. */
  saveAll<Table extends TableName>(
    table: Table,
    values: Collection<Values<Table> | null | undefined>,
    { size = 100_000, handler }: { size?: number; handler?: SaveHandler<Table> } = {},
  ): void {
    const records = valuesOf(values).filter((value) => value !== null && value !== undefined)
    for (const chunk of chunkArray(records, size)) this.safeSave(table, chunk, handler)
  }

  /** Resolves when the files are deleted too; the records are gone at once. */
  async removeRoom(roomId: string): Promise<void> {
    const attachments = this.getCollection("Attachment").filtered("roomId == $0", roomId)
    const deletions = attachments
      .map(({ path }) => path)
      .filter(isCachedFile)
      .map(deleteCopy)
    for (const table of TABLES_OF_A_ROOM) {
      this.deleteObject(this.getCollection(table).filtered("roomId == $0", roomId))
    }
    this.delete("Room", roomId)
    await Promise.allSettled(deletions)
  }

  /**
   * The records of which a field contains the text, in whatever case. `additionalQuery` goes on
   * behind it, for instance with "AND …" or "SORT(…)".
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

  /** How records are saved, for use within a write. */
  readonly saveHandler = <Table extends TableName>(
    table: Table,
    records: readonly Values<Table>[],
  ): void => {
    for (const values of records) {
      try {
        const record: AfterSave = this.instance.save(classOf(table), values)
        record.post?.(values)
      } catch {
        // The others are stored all the same.
      }
    }
  }

  /** Runs the write now, or after the open one; its error then reaches nobody. */
  private defer(write: () => void): void {
    if (!this.connected) return
    if (!this.isInTransaction) {
      write()
      return
    }
    setTimeout(() => {
      try {
        this.defer(write)
      } catch {}
    }, 50)
  }
}

/**
 * Paths once came from senders too, who must not choose what is deleted here. Each cached file has
 * "_" in its name, no folder has.
 */
const isCachedFile = (path: string | null): path is string =>
  Boolean(path?.startsWith(`${mediaDirectory}/`) && path.split("/").at(-1)!.includes("_"))

/** A record class may complete what was saved, within the same transaction. */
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
