import type { DatabaseClient, RecordValues, User } from "@/data/protocol"
import { chunkArray, nextTask } from "@/foundation"

/** Stores people as the service sends them: the first at once, the rest of a long list in slices. */
export const storeUsers = async (
  db: DatabaseClient,
  users: readonly RecordValues<User>[] = [],
): Promise<void> => {
  for (const slice of chunkArray([...users], SLICE)) {
    db.safeSave("User", slice)
    await nextTask()
  }
}

/** As many people as can be stored without holding up the page. */
const SLICE = 500
