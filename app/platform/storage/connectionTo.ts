import { type DBSchema, type IDBPDatabase, openDB } from "idb"

/**
 * Returns a function that opens the database when it is first called, and again after a failure or
 * when the browser has dropped the connection.
 */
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
        // Close the connection, so that a later version of the client in another tab can upgrade
        // the database.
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
