import type { StoredValue } from "./columns"
import type { BaseRecord } from "./recordClass"

/** Finds the records of a table by the value of one property. Lists are indexed by each element. */
export class ValueIndex {
  // Most indexes on ids have one record for each value, and a set for each would cost memory.
  readonly #records = new Map<StoredValue, BaseRecord | Set<BaseRecord>>()

  with(value: StoredValue): Iterable<BaseRecord> {
    const found = this.#records.get(value)
    if (!found) return []
    return found instanceof Set ? found : [found]
  }

  count(value: StoredValue): number {
    const found = this.#records.get(value)
    if (!found) return 0
    return found instanceof Set ? found.size : 1
  }

  add(value: StoredValue, record: BaseRecord): void {
    if (Array.isArray(value)) {
      for (const element of value) this.add(element, record)
      return
    }
    const found = this.#records.get(value)
    if (found instanceof Set) found.add(record)
    else if (!found) this.#records.set(value, record)
    else if (found !== record) this.#records.set(value, new Set([found, record]))
  }

  remove(value: StoredValue, record: BaseRecord): void {
    if (Array.isArray(value)) {
      for (const element of value) this.remove(element, record)
      return
    }
    const found = this.#records.get(value)
    if (found === record) this.#records.delete(value)
    else if (found instanceof Set && found.delete(record) && !found.size) {
      this.#records.delete(value)
    }
  }
}
