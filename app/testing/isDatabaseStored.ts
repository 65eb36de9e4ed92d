import { openDB } from "idb"

/** For browser tests: whether anything of the database lies on the disk. */
export const isDatabaseStored = async (name: string): Promise<boolean> => {
  const storage = await openDB("databases")
  const count = await storage.count("blocks", IDBKeyRange.bound([name], [name, []]))
  storage.close()
  return count > 0
}
