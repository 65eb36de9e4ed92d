import { toBytes } from "./blockBytes"
import type { BlockCipher, EncryptedBlock } from "./blockCipher"
import { type ChangedRows, splitIntoBlocks } from "./blockContent"
import type { BlockStore, Header } from "./blockStore"
import type { Key, Row } from "./columns"
import type { Compaction } from "./compaction"
import type { CommitLog } from "./database"
import { getOrAdd } from "./getOrAdd"
import { type BaseRecord, ROW, TABLE } from "./recordClass"
import type { Table } from "./table"
import type { StorageFailure } from "./types"

/** A failed write is tried again after this time, or with the next commit. */
const RETRY_AFTER = 10_000

/** Compaction waits until the first screens have been rendered. */
const REPLACE_AFTER = 5000

export type StorageOptions = {
  store: BlockStore
  cipher: BlockCipher
  /** The header after a migration, which is stored with the first write. */
  newHeader: Header | undefined
  onFailure: (failure: StorageFailure | undefined) => void
  onClosed: () => void
}

/**
 * Appends commits to the stored ones soon after they were made. Commits that are made during a
 * write go together into the next one. Each write is stored completely or not at all, so the disk
 * always contains the state after some commit.
 */
export class StorageLog implements CommitLog {
  #pending: ChangedRows = new Map()
  #writing: Promise<void> | undefined
  #failure: StorageFailure | undefined
  #retry: Timer | undefined
  #replacing: Timer | undefined
  #outdated: Compaction | undefined

  constructor(readonly options: StorageOptions) {}

  add(changed: Iterable<BaseRecord>): void {
    for (const record of changed) {
      const table = record[TABLE]
      const key = record[ROW][table.key.position] as Key
      note(this.#pending, table, key, presentRow(table, key))
    }
    this.#write().catch(() => {})
  }

  async flush(): Promise<void> {
    while (this.#pending.size || this.#writing) await this.#write()
  }

  /**
   * Schedules a compaction: writes the records again and removes the old blocks in one transaction.
   */
  replaceSoon(outdated: Compaction | undefined): void {
    if (!outdated) return
    this.#replacing = setTimeout(() => {
      this.#outdated = outdated
      this.#write().catch(() => {})
    }, REPLACE_AFTER)
  }

  async close(): Promise<void> {
    try {
      await this.flush()
    } finally {
      clearTimeout(this.#retry)
      clearTimeout(this.#replacing)
      this.options.store.close()
      this.options.onClosed()
    }
  }

  async copyTo(name: string): Promise<void> {
    await this.flush()
    await this.options.store.copyTo(name)
  }

  #write(): Promise<void> {
    this.#writing ??= this.#writePending()
    return this.#writing
  }

  async #writePending(): Promise<void> {
    // Let the calling code finish first: it may make more commits for the same write.
    await undefined
    clearTimeout(this.#retry)
    try {
      while (this.#pending.size || this.#outdated) await this.#writeOnce()
      this.#report(undefined)
    } catch (cause) {
      this.#retry = setTimeout(() => this.#write().catch(() => {}), RETRY_AFTER)
      this.#report(describe(cause))
      throw cause
    } finally {
      this.#writing = undefined
    }
  }

  async #writeOnce(): Promise<void> {
    const [pending, outdated] = [this.#pending, this.#outdated]
    this.#pending = new Map()
    this.#outdated = undefined
    try {
      await this.#store(withOutdated(pending, outdated?.keys), outdated?.blocks ?? [])
    } catch (cause) {
      // Queue the rows again, except where newer ones exist. Compaction can wait for the next
      // opening.
      for (const [table, rows] of this.#pending) {
        for (const [key, row] of rows) note(pending, table, key, row)
      }
      this.#pending = pending
      throw cause
    }
  }

  async #store(rows: ChangedRows, obsolete: number[]): Promise<void> {
    const { store, cipher, newHeader } = this.options
    const blocks: EncryptedBlock[] = []
    for (const content of splitIntoBlocks(rows)) {
      blocks.push(await cipher.encrypt(toBytes(content)))
    }
    await store.write({ blocks, obsolete, header: newHeader })
    this.options.newHeader = undefined
  }

  #report(failure: StorageFailure | undefined): void {
    const isKnown = failure?.code === this.#failure?.code
    this.#failure = failure
    if (!isKnown) this.options.onFailure(failure)
  }
}

type Timer = ReturnType<typeof setTimeout>

const presentRow = (table: Table, key: Key): Row | null => table.records.get(key)?.[ROW] ?? null

const note = (changed: ChangedRows, table: Table, key: Key, row: Row | null): void => {
  getOrAdd(changed, table, () => new Map()).set(key, row)
}

/** Adds the current rows of the records that compaction writes again. */
const withOutdated = (pending: ChangedRows, keys?: Compaction["keys"]): ChangedRows => {
  if (!keys) return pending
  const all: ChangedRows = new Map([...pending].map(([table, rows]) => [table, new Map(rows)]))
  for (const [table, outdated] of keys) {
    for (const key of outdated) note(all, table, key, presentRow(table, key))
  }
  return all
}

const describe = (cause: unknown): StorageFailure => {
  const { name } = cause as Partial<Error>
  // Another page has opened the database and taken the number of the next block.
  if (name === "ConstraintError") return { code: "lost", cause }
  return { code: name === "QuotaExceededError" ? "full" : "unknown", cause }
}
