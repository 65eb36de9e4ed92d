import { BlockStore } from "./blockStore"
import { DatabaseLock } from "./databaseLock"

/** Deletes a stored database, even if another tab has it open. */
export const deleteDatabase = async (name: string): Promise<void> => {
  const lock = await DatabaseLock.acquire(name, true)
  try {
    await new BlockStore(name).erase()
  } finally {
    lock?.release()
  }
}
