import {
  DATABASE_PATH,
  getAppointmentsSyncedKey,
  isYulp,
  STORAGE_KEY_MSG_SUGGEST_SYNCED,
  STORAGE_KEY_PATIENTS_SYNCED,
  Storage,
} from "@/foundation"
import {
  DatabaseOpeningError,
  type DatabaseOptions,
  deleteDatabase,
  type ObjectDatabase,
  openDatabase,
} from "@/platform/database"
import { databaseSchema, SCHEMA_VERSION } from "./databaseSchema"
import { migration } from "./migration"

export type AccountDatabaseOptions = Pick<
  DatabaseOptions,
  "key" | "takeOver" | "onStorageFailure"
> & { userId: string }

const KEY_LENGTH = 64

/**
 * Opens what is stored of an account, or begins anew. Data proven to be undecryptable or damaged is
 * replaced; after any other failure it stays, because unsent messages are nowhere else.
 */
export const openAccountDatabase = async ({
  userId,
  ...options
}: AccountDatabaseOptions): Promise<ObjectDatabase> => {
  // Without the account's salt there is no key. What is stored must not be taken for damaged then.
  if (options.key?.length !== KEY_LENGTH) throw new Error("Database::open - key is required")
  const name = getDatabaseName(userId)
  const open = () =>
    openDatabase({
      ...options,
      name,
      classes: databaseSchema,
      version: SCHEMA_VERSION,
      migrate: migration,
    })
  try {
    return await open()
  } catch (error) {
    if (!isBeyondRepair(error)) throw error
    // The medical edition fetches only what changed since these times: they go with the records.
    if (isYulp) await Storage.multiRemove(getSyncMarks(userId))
    await deleteDatabase(name)
    return open()
  }
}

export const getDatabaseName = (userId: string): string =>
  DATABASE_PATH ? `${DATABASE_PATH}/${userId}` : userId

const isBeyondRepair = (error: unknown): boolean =>
  error instanceof DatabaseOpeningError &&
  (error.code === "undecryptable" || error.code === "damaged")

const getSyncMarks = (userId: string) => [
  STORAGE_KEY_MSG_SUGGEST_SYNCED,
  STORAGE_KEY_PATIENTS_SYNCED,
  getAppointmentsSyncedKey(userId),
]
