import { type DBSchema, type IDBPDatabase, openDB } from "idb"

/** Opens at the first use, and again after a failure or when the browser dropped the connection. */
export const connectionTo = <Schema extends DBSchema>(
  name: string,
  create: (database: IDBPDatabase<Schema>) => void,
): (() => Promise<IDBPDatabase<Schema>>) => {
  let opened: Promise<IDBPDatabase<Schema>> | undefined
  const forget = () => {
    opened = undefined
  }
  return () => {
    if (!opened) {
      opened = openDB<Schema>(name, 1, {
        upgrade: create,
        terminated: forget,
        // A later version of the client in another tab must not wait for this page.
        blocking: (_, __, event) => {
          forget()
          ;(event.target as IDBDatabase).close()
        },
      })
      opened.catch(forget)
    }
    return opened
  }
}
