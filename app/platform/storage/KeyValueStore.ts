import type { DBSchema, IDBPDatabase } from "idb"
import { connectionTo } from "./connectionTo"

/** Stores texts by key on the device. Workers can use it too. */
export class KeyValueStore {
  private readonly database: () => Promise<IDBPDatabase<Items>>

  /** Stores with the same name share their values. */
  constructor(name: string) {
    this.database = connectionTo<Items>(
      name,
      (database) => void database.createObjectStore("items"),
    )
  }

  async getItem(key: string): Promise<string | undefined> {
    return (await this.database()).get("items", key)
  }

  async setItem(key: string, text: string): Promise<void> {
    await (await this.database()).put("items", text, key)
  }

  async removeItem(key: string): Promise<void> {
    await (await this.database()).delete("items", key)
  }

  async multiRemove(keys: readonly string[]): Promise<void> {
    const transaction = (await this.database()).transaction("items", "readwrite")
    await Promise.all([...keys.map((key) => transaction.store.delete(key)), transaction.done])
  }

  async clear(): Promise<void> {
    await (await this.database()).clear("items")
  }
}

interface Items extends DBSchema {
  items: { key: string; value: string }
}
