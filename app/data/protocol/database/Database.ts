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
 * The open database of an account. Reads and writes are synchronous, and changes are written to the
 * disk shortly after. A closed database is empty.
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

  /**
   * Incremented with each changed record. If it has not changed, data that was read before is still
   * up to date.
   */
  get changeCount(): number {
    return this.instance.changeCount
  }

  /** Runs `action` in a transaction. If it throws, all its changes are undone. */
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

  /** Deletes each record in its own transaction. */
  deleteByIds(table: TableName, ids: readonly (string | number)[]): void {
    for (const id of ids) this.delete(table, id)
  }

  emptyTable(table: TableName): void {
    this.deleteObject(this.getCollection(table))
  }

  /**
   * Deletes a record, or all records of a result. Inside a transaction, the deletion is part of it.
   */
  deleteObject(records: StoredRecord | Iterable<StoredRecord> | null | undefined): void {
    if (!records || !this.connected) return
    const deletion = () => this.instance.delete(records)
    if (this.isInTransaction) deletion()
    else this.write(deletion)
  }

  /**
   * Whether there is an older database of the account that can't be read now. It is kept until the
   * account is logged out.
   */
  hasSetAside(): Promise<boolean> {
    return hasSetAside(this.name)
  }

  /** Closes the database immediately. Rejects if the last changes can't be stored. */
  close(): Promise<void> {
    return this.instance.close()
  }

  /**
   * Closes the database and deletes its data. Rejects if some data could not be deleted. The next
   * start then tries again.
   */
  async destroy(deleteData = true): Promise<void> {
    if (!deleteData) return this.close()
    if (this.connected) this.write(() => this.instance.deleteAll())
    // The changes that could not be stored are deleted anyway.
    await this.close().catch(() => {})
    await deleteDatabase(this.name)
  }

  /** Copies the database. The copy has the same key. */
  copyTo(name: string): Promise<void> {
    return this.instance.copyTo(name)
  }
}
