import type { DatabaseClient, RecordValues, User } from "@/data/protocol"
import { chunkArray, nextTask } from "@/foundation"

/**
 * Stores users received from the service. Long lists are stored in slices, the first one
 * immediately.
 */
export const storeUsers = async (
  db: DatabaseClient,
  users: readonly RecordValues<User>[] = [],
): Promise<void> => {
  for (const slice of chunkArray([...users], SLICE)) {
    db.safeSave("User", slice)
    await nextTask()
  }
}

/** How many users are stored at once without blocking the page noticeably. */
const SLICE = 500
