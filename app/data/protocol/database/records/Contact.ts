import { boolean, date, recordClass, text, textList } from "@/platform/database"

/** An entry of the device's address book. */
export class Contact extends recordClass("Contact", "id", {
  id: text(),
  /** When the entry was last read. */
  synced: date({ optional: true }),
  /** Given and family name. */
  name: text({ optional: true }),
  givenName: text({ optional: true }),
  familyName: text({ optional: true }),
  avatar: text({ optional: true }),
  emails: textList({ nullElements: true }),
  phones: textList({ nullElements: true }),
  /**
   * The user who signs in with one of the phone numbers or e-mail addresses. Set by
   * `applyContacts`; absent if there is none.
   */
  userId: text({ optional: true, indexed: true }),
  /** Set together with `userId`. Lists are sorted by it. */
  hasUser: boolean({ optional: true, default: false }),
}) {}
