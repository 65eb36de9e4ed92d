import {
  DATABASE_PATH,
  getAppointmentsSyncedKey,
  isYulp,
  STORAGE_KEY_MSG_SUGGEST_SYNCED,
  STORAGE_KEY_PATIENTS_SYNCED,
  Storage,
} from "@/foundation"
import { type DatabaseOptions, type ObjectDatabase, openDatabase } from "@/platform/database"
import { databaseSchema, SCHEMA_VERSION } from "./databaseSchema"
import { migration } from "./migration"

export type AccountDatabaseOptions = Pick<
  DatabaseOptions,
  "key" | "takeOver" | "setAsideUnreadable" | "onStorageFailure"
> & { userId: string }

const KEY_LENGTH = 64

/**
 * Opens what is stored of an account, or begins anew. What can't be read stays until the account is
 * logged out, because unsent messages are nowhere else.
 */
export const openAccountDatabase = async ({
  userId,
  ...options
}: AccountDatabaseOptions): Promise<ObjectDatabase> => {
  // Without the account's salt there is no key. What is stored must not be taken for damaged then.
  if (options.key?.length !== KEY_LENGTH) throw new Error("Database::open - key is required")
  // The medical edition fetches only what changed since these times, which an empty database lacks.
  if (isYulp && options.setAsideUnreadable) await Storage.multiRemove(getSyncMarks(userId))
  return openDatabase({
    ...options,
    name: getDatabaseName(userId),
    classes: databaseSchema,
    version: SCHEMA_VERSION,
    migrate: migration,
  })
}

export const getDatabaseName = (userId: string): string =>
  DATABASE_PATH ? `${DATABASE_PATH}/${userId}` : userId

const getSyncMarks = (userId: string) => [
  STORAGE_KEY_MSG_SUGGEST_SYNCED,
  STORAGE_KEY_PATIENTS_SYNCED,
  getAppointmentsSyncedKey(userId),
]
