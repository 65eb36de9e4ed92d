import type { TableName } from "@/foundation"
import {
  deleteDatabase,
  hasSetAside,
  type ObjectDatabase,
  type Results,
  type StoredRecord,
} from "@/platform/database"
import { classOf, type RecordOf } from "./databaseSchema"

/**
 * One account's open database. Reads and writes answer at once; what is written reaches the disk
 * shortly after. Once it is closed, it holds nothing.
 */
export class Database {
  constructor(
    protected readonly instance: ObjectDatabase,
    private readonly name: string,
  ) {}

  get connected(): boolean {
    return !this.instance.isClosed
  }

  get isInTransaction(): boolean {
    return this.instance.isInTransaction
  }

  /** Grows with each changed record: while it stays, so does all that was read. */
  get changeCount(): number {
    return this.instance.changeCount
  }

  /** Everything that `action` changed is undone when it raises. */
  write<T>(action: () => T): T {
    return this.instance.write(action)
  }

  getById<Table extends TableName>(table: Table, id: string | number): RecordOf<Table> | undefined {
    return this.instance.get(classOf(table), id) as RecordOf<Table> | undefined
  }

  getCollection<Table extends TableName>(table: Table): Results<RecordOf<Table>> {
    return this.instance.all(classOf(table)) as unknown as Results<RecordOf<Table>>
  }

  delete(table: TableName, id: string | number): void {
    this.deleteObject(this.getById(table, id))
  }

  /** Each in a transaction of its own. */
  deleteByIds(table: TableName, ids: readonly (string | number)[]): void {
    for (const id of ids) this.delete(table, id)
  }

  emptyTable(table: TableName): void {
    this.deleteObject(this.getCollection(table))
  }

  /** Deletes a record, or all records of a result. Within a write it becomes part of it. */
  deleteObject(records: StoredRecord | Iterable<StoredRecord> | null | undefined): void {
    if (!records || !this.connected) return
    const deletion = () => this.instance.delete(records)
    if (this.isInTransaction) deletion()
    else this.write(deletion)
  }

  /** Whether the account has records that can't be read now, kept until it is logged out. */
  hasSetAside(): Promise<boolean> {
    return hasSetAside(this.name)
  }

  /** Closes at once. Fails when the last changes can't be stored. */
  close(): Promise<void> {
    return this.instance.close()
  }

  /** Fails while any data is left that should be deleted; the next start tries again. */
  async destroy(deleteData = true): Promise<void> {
    if (!deleteData) return this.close()
    if (this.connected) this.write(() => this.instance.deleteAll())
    // What can't be stored any more is about to be deleted.
    await this.close().catch(() => {})
    await deleteDatabase(this.name)
  }

  /** The copy opens with the same key. */
  copyTo(name: string): Promise<void> {
    return this.instance.copyTo(name)
  }
}
