import { openDB } from "idb"

/** For browser tests: whether any block of the database is stored. */
export const isDatabaseStored = async (name: string): Promise<boolean> => {
  const storage = await openDB("databases")
  const count = await storage.count("blocks", IDBKeyRange.bound([name], [name, []]))
  storage.close()
  return count > 0
}
