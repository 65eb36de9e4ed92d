import { BlockCipher } from "./blockCipher"
import { BlockStore } from "./blockStore"
import { Database } from "./database"
import { DatabaseLock } from "./databaseLock"
import { loadRecords } from "./loadRecords"
import { StoredVersion } from "./migrationView"
import { StorageLog, type StorageOptions } from "./storageLog"
import type { DatabaseOptions, ObjectDatabase, OpeningFailure } from "./types"

export class DatabaseOpeningError extends Error {
  constructor(
    readonly code: OpeningFailure,
    cause?: unknown,
  ) {
    super(`The database does not open: ${code}`, { cause })
  }
}

/**
 * Opens or creates a stored database. Resolves when all records are loaded, so that no reader can
 * take a part of them for the whole. Rejects with a `DatabaseOpeningError`.
 */
export const openDatabase = async (options: DatabaseOptions): Promise<ObjectDatabase> => {
  const { name, takeOver } = options
  const lock = await DatabaseLock.acquire(name, takeOver).catch(fail)
  if (!lock) throw new DatabaseOpeningError("busy")
  try {
    const database = await openReadable(options, lock)
    // Another page has taken the database over in the meantime.
    if (database.isClosed) throw new DatabaseOpeningError("busy")
    return database
  } catch (error) {
    lock.release()
    return fail(error)
  }
}

/** Opens the newest of the databases stored under the name that the key can read. */
const openReadable = async (options: DatabaseOptions, lock: DatabaseLock): Promise<Database> => {
  let failure: unknown
  for (const name of await BlockStore.namesOf(options.name)) {
    try {
      return await open(options, new BlockStore(name), lock)
    } catch (error) {
      if (!isUnreadable(error)) throw error
      failure = error
    }
  }
  if (!options.setAsideUnreadable) throw failure
  return open(options, new BlockStore(BlockStore.newNameOf(options.name)), lock)
}

/** Whether unreadable databases are kept under the name, beside the one in use. */
export const hasSetAside = async (name: string): Promise<boolean> =>
  (await BlockStore.namesOf(name)).length > 1

/** Whether the database can't be read with this key: it needs another one or is damaged. */
export const isUnreadable = (error: unknown): boolean =>
  error instanceof DatabaseOpeningError &&
  (error.code === "undecryptable" || error.code === "damaged")

const fail = (error: unknown): never => {
  throw error instanceof DatabaseOpeningError
    ? error
    : new DatabaseOpeningError("unavailable", error)
}

const open = async (options: DatabaseOptions, store: BlockStore, lock: DatabaseLock) => {
  const { version, migrate } = options
  const cipher = await BlockCipher.create(options.key)
  const { header, numbers } = await claim(store, cipher, version)

  const database = new Database(options.classes)
  const old = header.version < version ? new StoredVersion(header.version) : undefined
  const loaded = await loadRecords(database, store, cipher, numbers, old)
  const isReadable = loaded.readable > 0 || (await cipher.canDecrypt(header.check))
  if (!isReadable) throw new DatabaseOpeningError("undecryptable")

  const newHeader = old && { ...header, version }
  const log = persist(database, { store, cipher, newHeader }, lock, options.onStorageFailure)
  if (old && migrate) database.write(() => migrate(old, database))
  log.compactSoon(loaded, old !== undefined)
  return database
}

/** Stores all further commits, until another page wants the database. */
const persist = (
  database: Database,
  storage: Pick<StorageOptions, "store" | "cipher" | "newHeader">,
  lock: DatabaseLock,
  onStorageFailure: DatabaseOptions["onStorageFailure"],
): StorageLog => {
  const lose = async () => {
    if (database.isClosed) return
    // The log says what could not be stored.
    await database.close().catch(() => {})
    onStorageFailure?.({ code: "lost" })
  }
  const log = new StorageLog(database, {
    ...storage,
    onFailure: (failure) => (failure?.code === "lost" ? lose() : onStorageFailure?.(failure)),
    onClosed: () => lock.release(),
  })
  database.keepIn(log)
  lock.whenWanted.then(lose)
  return log
}

/** Makes this page the only one that can write. Creates the header of a new database. */
const claim = async (store: BlockStore, cipher: BlockCipher, version: number) => {
  const known = await store.header()
  if (known && known.version > version) throw new DatabaseOpeningError("newer")
  // Blocks without a header mean that the storage is damaged. A new header would hide that.
  if (!known && (await store.numbers()).length) throw new DatabaseOpeningError("damaged")
  const header = known ?? { version, check: await cipher.encrypt(new Uint8Array()) }
  const numbers = await store.claim(header).catch((error) => {
    // A full disk must not prevent reading.
    if (known) return store.numbers()
    throw error
  })
  return { header, numbers }
}
