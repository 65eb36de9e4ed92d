import type { Fields, Properties, RecordDeclaration, StoredRecord } from "./types"

/**
 * The base of a record class: declares the stored properties, which read and write like fields of
 * the class. Assigning one is possible inside a write only.
 *
 *     class Room extends recordClass("Room", "id", {
 *       id: text(),
 *       name: text({ optional: true, indexed: true }),
 *       lastMessage: link<Message>("Message"),
 *     }) {
 *       get title() { return this.name ?? "" }
 *     }
 */
export const recordClass = <P extends Properties>(
  name: string,
  primaryKey: keyof P & string,
  properties: P,
): (new () => StoredRecord & Fields<P>) & { declaration: RecordDeclaration } => {
  class Declared {
    static declaration: RecordDeclaration = { name, primaryKey, properties }
  }
  return Declared as never
}
