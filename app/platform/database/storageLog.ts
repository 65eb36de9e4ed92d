import { report } from "@/platform/analytics"
import { nextTask } from "@/platform/events"
import { toBytes } from "./blockBytes"
import type { BlockCipher, EncryptedBlock } from "./blockCipher"
import { addKeys, blocksOf, type Keys } from "./blockContent"
import type { BlockStore, Header } from "./blockStore"
import type { Key } from "./columns"
import { Compaction, describeBlock } from "./compaction"
import type { CommitLog, Database } from "./database"
import { getOrAdd } from "./getOrAdd"
import type { LoadedBlocks } from "./loadRecords"
import { type BaseRecord, ROW, TABLE } from "./recordClass"
import type { StorageFailure } from "./types"

/** A failed write is tried again after this time, or with the next commit. */
const RETRY_AFTER = 10_000

/** Compaction waits until the first screens have been rendered. */
const REPLACE_AFTER = 5000

/** Lets the page respond to the user between the steps of a compaction. */
const BETWEEN_STEPS = 50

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
  /** The records whose latest state isn't stored yet. */
  #changed: Keys = new Map()
  #writing: Promise<void> | undefined
  #failure: StorageFailure | undefined
  #retry: Timer | undefined
  #step: Timer | undefined
  readonly #compaction: Compaction

  constructor(
    readonly database: Database,
    readonly options: StorageOptions,
  ) {
    this.#compaction = new Compaction(database)
  }

  add(changed: Iterable<BaseRecord>): void {
    for (const record of changed) {
      const { name, key } = record[TABLE]
      getOrAdd(this.#changed, name, () => new Set()).add(record[ROW][key.position] as Key)
    }
    this.#writeSoon()
  }

  /** The outcome goes to `#report`. */
  #writeSoon(): void {
    this.#write().catch(() => {})
  }

  async flush(): Promise<void> {
    while (this.#changed.size || this.#writing) await this.#write()
  }

  /** Schedules the compaction of what earlier sessions have stored. */
  compactSoon(loaded: LoadedBlocks, isOldVersion: boolean): void {
    this.#step = setTimeout(() => {
      this.#compaction.begin(loaded, isOldVersion)
      this.#writeSoon()
    }, REPLACE_AFTER)
  }

  async close(): Promise<void> {
    this.#compaction.stop()
    try {
      await this.flush()
    } finally {
      clearTimeout(this.#retry)
      clearTimeout(this.#step)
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
      do {
        while (this.#changed.size) {
          await this.#writeChanged()
          this.#report(undefined)
        }
        await this.#compact()
      } while (this.#changed.size)
    } catch (cause) {
      this.#retry = setTimeout(() => this.#writeSoon(), RETRY_AFTER)
      this.#report(describe(cause))
      throw cause
    } finally {
      this.#writing = undefined
    }
  }

  async #writeChanged(): Promise<void> {
    const changed = this.#changed
    this.#changed = new Map()
    try {
      await this.#store(changed)
    } catch (cause) {
      addKeys(this.#changed, changed)
      throw cause
    }
  }

  /** Does one step, so that commits needn't wait for the whole compaction. */
  async #compact(): Promise<void> {
    const next = this.#compaction.next()
    if (!next) return
    try {
      await this.#store(next.latest, next.obsolete)
      this.#step = setTimeout(() => this.#writeSoon(), BETWEEN_STEPS)
    } catch (cause) {
      // Nothing is lost. The next opening tries again.
      this.#compaction.stop()
      report(cause, "compact the database")
    }
  }

  /** Stores the present state of the records, and deletes the obsolete blocks. */
  async #store(keys: Keys, obsolete: number[] = []): Promise<void> {
    const { store, cipher, newHeader } = this.options
    const contents = blocksOf(this.database, keys)
    const blocks: EncryptedBlock[] = []
    for (const content of contents) {
      blocks.push(await cipher.encrypt(toBytes(content)))
      // A large commit has several blocks, and the page has to respond in between.
      if (contents.length > 1) await nextTask()
    }
    const first = await store.write({ blocks, obsolete, header: newHeader })
    this.options.newHeader = undefined
    for (const [index, content] of contents.entries()) {
      this.#compaction.add(describeBlock(first + index, blocks[index]!.data.byteLength, content))
    }
  }

  #report(failure: StorageFailure | undefined): void {
    const isKnown = failure?.code === this.#failure?.code
    this.#failure = failure
    if (isKnown) return
    if (failure) report(failure.cause, "store changes of the database")
    this.options.onFailure(failure)
  }
}

type Timer = ReturnType<typeof setTimeout>

const describe = (cause: unknown): StorageFailure => {
  const { name } = cause as Partial<Error>
  // Another page has opened the database and taken the number of the next block.
  if (name === "ConstraintError") return { code: "lost", cause }
  return { code: name === "QuotaExceededError" ? "full" : "unknown", cause }
}
