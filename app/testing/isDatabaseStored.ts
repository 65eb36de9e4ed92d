import { connectionTo, resultOf } from "@/platform/storage"

/** For browser tests: whether any block of the database is stored. */
export const isDatabaseStored = (name: string): Promise<boolean> =>
  connectionTo("databases", ["headers", "blocks"])("readonly", async ({ blocks }) => {
    const count = await resultOf(blocks.count(IDBKeyRange.bound([name], [name, []])))
    return count > 0
  })
