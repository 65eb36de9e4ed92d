import { BlockStore } from "./blockStore"
import { DatabaseLock } from "./databaseLock"

/**
 * Lists the databases whose deletion has started. localStorage is written synchronously, so the
 * entry survives a page that is closed at this moment.
 */
const RECORD = "databases.deletions"

/** Makes sure that the next start deletes the database if the client is closed before. */
export const planDeletion = (name: string): void =>
  localStorage.setItem(RECORD, JSON.stringify([...new Set([...pendingDeletions(), name])]))

/**
 * Deletes a stored database, even if another tab has it open. If this fails, the next
 * `finishDeletions` or opening completes it; until then the database counts as deleted.
 */
export const deleteDatabase = async (name: string): Promise<void> => {
  planDeletion(name)
  const lock = await DatabaseLock.acquire(name, true)
  try {
    await finishDeletion(name)
  } finally {
    lock?.release()
  }
}

/** Completes deletions that an earlier run of the client has started. */
export const finishDeletions = async (): Promise<void> => {
  for (const name of pendingDeletions()) await deleteDatabase(name)
}

/** The caller must hold the database's lock. */
export const finishDeletion = async (name: string): Promise<void> => {
  if (!pendingDeletions().includes(name)) return
  await new BlockStore(name).erase()
  localStorage.setItem(RECORD, JSON.stringify(pendingDeletions().filter((other) => other !== name)))
}

const pendingDeletions = (): string[] => JSON.parse(localStorage.getItem(RECORD) ?? "[]")
