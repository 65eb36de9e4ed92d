import { DATABASE_PATH, isYulp, MEDICAL_SYNC_KEYS, Storage } from "@/foundation"
import { type DatabaseOptions, type ObjectDatabase, openDatabase } from "@/platform/database"
import { databaseSchema, SCHEMA_VERSION } from "./databaseSchema"
import { migration } from "./migration"

export type AccountDatabaseOptions = Pick<
  DatabaseOptions,
  "key" | "takeOver" | "setAsideUnreadable" | "onStorageFailure"
> & { userId: string }

const KEY_LENGTH = 64

/**
 * Opens the database of an account, or creates one. A database that can't be read is kept until the
 * account is logged out, because it may contain unsent messages.
 */
export const openAccountDatabase = async ({
  userId,
  ...options
}: AccountDatabaseOptions): Promise<ObjectDatabase> => {
  // The salt of the account is missing. Stop here: with a wrong key, the database would look
  // damaged.
  if (options.key?.length !== KEY_LENGTH) throw new Error("Database::open - key is required")
  // The medical edition only fetches records that changed since these times. A new database needs
  // all of them.
  if (isYulp && options.setAsideUnreadable) await Storage.multiRemove(MEDICAL_SYNC_KEYS)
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
