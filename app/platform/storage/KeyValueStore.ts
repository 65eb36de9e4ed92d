import { type Connection, connectionTo, resultOf } from "./connectionTo"

/** Stores texts by key on the device. Workers can use it too. */
export class KeyValueStore {
  private readonly inStorage: Connection<"items">

  /** Stores with the same name share their values. */
  constructor(name: string) {
    this.inStorage = connectionTo(name, ["items"])
  }

  getItem(key: string): Promise<string | undefined> {
    return this.inStorage("readonly", ({ items }) => resultOf(items.get(key)))
  }

  async setItem(key: string, text: string): Promise<void> {
    await this.inStorage("readwrite", ({ items }) => items.put(text, key))
  }

  removeItem(key: string): Promise<void> {
    return this.multiRemove([key])
  }

  multiRemove(keys: readonly string[]): Promise<void> {
    return this.inStorage("readwrite", ({ items }) => {
      for (const key of keys) items.delete(key)
    })
  }

  async clear(): Promise<void> {
    await this.inStorage("readwrite", ({ items }) => items.clear())
  }
}
