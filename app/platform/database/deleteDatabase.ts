import { BlockStore } from "./blockStore"
import { DatabaseLock } from "./databaseLock"

/** Names the databases whose deletion has begun; written at once, so that no closed page loses it. */
const RECORD = "databases.deletions"

/**
 * Deletes a stored database, also one that another tab has open. Should it fail, the next
 * `finishDeletions` or opening completes it, and until then the database counts as deleted.
 */
export const deleteDatabase = async (name: string): Promise<void> => {
  localStorage.setItem(RECORD, JSON.stringify([...new Set([...begun(), name])]))
  const lock = await DatabaseLock.acquire(name, true)
  try {
    await finishDeletion(name)
  } finally {
    lock?.release()
  }
}

/** Completes what an earlier run of the client could not. */
export const finishDeletions = async (): Promise<void> => {
  for (const name of begun()) await deleteDatabase(name)
}

/** For the holder of the lock. */
export const finishDeletion = async (name: string): Promise<void> => {
  if (!begun().includes(name)) return
  const store = await BlockStore.open(name)
  try {
    await store.erase()
  } finally {
    store.close()
  }
  localStorage.setItem(RECORD, JSON.stringify(begun().filter((other) => other !== name)))
}

const begun = (): string[] => JSON.parse(localStorage.getItem(RECORD) ?? "[]")
