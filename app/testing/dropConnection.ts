import { vi } from "vitest"

/**
 * For browser tests: drops the IndexedDB connection at the next call of the method. As in a real
 * browser, nothing tells how its transaction ends.
 */
export const dropConnectionAt = (method: "add" | "get" | "getAll" | "put"): void => {
  const run = IDBObjectStore.prototype[method] as IDBObjectStore["add"]
  vi.spyOn(IDBObjectStore.prototype, method as "add").mockImplementationOnce(function (
    this: IDBObjectStore,
    ...values
  ) {
    const { transaction } = this
    for (const type of ["success", "error", "complete", "abort"]) {
      transaction.addEventListener(type, (event) => event.stopImmediatePropagation(), true)
    }
    setTimeout(() => {
      transaction.db.close()
      transaction.db.dispatchEvent(new Event("close"))
    })
    return run.apply(this, values)
  })
}
