/**
 * Runs an action in a transaction: all its changes are stored, or none. The action must not wait for
 * anything but `resultOf`, and may run again after a failure.
 */
export type Connection<Store extends string> = <Result>(
  mode: "readonly" | "readwrite",
  action: (stores: Record<Store, IDBObjectStore>) => Result | Promise<Result>,
) => Promise<Result>

const ATTEMPTS = 5

/** In ms. */
const TIME_TO_OPEN = 5000

/**
 * Opens a database when it is first needed, and again when the browser has dropped the connection,
 * for example because the device is short of memory. The interrupted actions run again.
 */
export const connectionTo = <Store extends string>(
  name: string,
  stores: readonly Store[],
): Connection<Store> => {
  let opening: Promise<IDBDatabase> | undefined

  return async (mode, action) => {
    for (let attempt = 1; ; attempt++) {
      opening ??= open(name, stores)
      const current = opening
      try {
        return await transact(await current, stores, mode, action)
      } catch (error) {
        if (!isConnectionLost(error)) throw error
        if (opening === current) opening = undefined
        // It may never have opened.
        current.then((database) => database.close()).catch(() => {})
        if (attempt === ATTEMPTS) throw error
      }
    }
  }
}

/** The result of a request in a transaction. */
export const resultOf = <Result>(request: IDBRequest<Result>): Promise<Result> =>
  new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

const open = async (name: string, stores: readonly string[]): Promise<IDBDatabase> => {
  const asked = indexedDatabases
  const request = asked.open(name, 1)
  request.onupgradeneeded = () => {
    for (const store of stores) request.result.createObjectStore(store)
  }
  request.addEventListener("success", () => {
    // Another tab wants to delete or upgrade the database. The next action opens it again.
    request.result.onversionchange = () => request.result.close()
  })
  const timeout = new Promise<never>((_, reject) => {
    setTimeout(() => reject(new DOMException(name, "TimeoutError")), TIME_TO_OPEN)
  })
  try {
    return await Promise.race([resultOf(request), timeout])
  } catch (error) {
    const isDropped = ["AbortError", "TimeoutError"].includes((error as Error).name)
    // Another call may have replaced it already.
    if (isDropped && indexedDatabases === asked) indexedDatabases = openThroughFrame()
    throw error
  }
}

/** The browser's own `indexedDB`, until it stops answering. */
let indexedDatabases = globalThis.indexedDB

/**
 * When Chromium drops a connection while it is being opened, it often ignores all further requests of
 * this page. It still answers a frame, which counts as another page but has the same databases.
 * Workers have no frames, and try again with their own `indexedDB`.
 */
const openThroughFrame = (): IDBFactory => {
  if (!globalThis.document) return indexedDB
  const frame = document.createElement("iframe")
  frame.hidden = true
  document.body.append(frame)
  return frame.contentWindow!.indexedDB
}

const transact = async <Store extends string, Result>(
  database: IDBDatabase,
  names: readonly Store[],
  mode: IDBTransactionMode,
  action: (stores: Record<Store, IDBObjectStore>) => Result | Promise<Result>,
): Promise<Result> => {
  const transaction = database.transaction(names, mode, { durability: "strict" })
  const stores = Object.fromEntries(names.map((name) => [name, transaction.objectStore(name)]))
  let fail = () => {}
  const end = new Promise<void>((resolve, reject) => {
    fail = () => reject(transaction.error ?? new DOMException("Connection lost", "AbortError"))
    transaction.oncomplete = () => resolve()
    transaction.onabort = fail
  })
  // The browser may never end the transactions of a dropped connection.
  database.addEventListener("close", fail)
  try {
    const work = (async () => action(stores as Record<Store, IDBObjectStore>))()
    // Stops waiting for the work if the transaction fails.
    const result = await Promise.race([work, end.then(() => work)])
    if (mode === "readonly") return result
    transaction.commit()
    await end
    return result
  } catch (error) {
    abort(transaction)
    // When the disk is full, only this error tells it.
    throw transaction.error ?? error
  } finally {
    database.removeEventListener("close", fail)
  }
}

/** Without this, the browser stores the changes that were made before an error. */
const abort = (transaction: IDBTransaction) => {
  try {
    transaction.abort()
  } catch {
    // It has ended.
  }
}

/** A dropped connection has different errors, depending on the browser and on the moment. */
const isConnectionLost = (error: unknown): boolean => LOST.has((error as Error | null)?.name ?? "")

const LOST = new Set([
  "AbortError",
  "InvalidStateError",
  "TimeoutError",
  "TransactionInactiveError",
  "UnknownError",
])
