import { integer, recordClass, text } from "@/platform/database"

/** A reply that the medical edition proposes while a message is written. */
export class MessageSuggest extends recordClass("MessageSuggest", "id", {
  id: integer({ indexed: true }),
  message: text({ indexed: true }),
  /** Whom it is meant for. */
  role: text({ optional: true, indexed: true }),
  /** The medical field it belongs to. */
  specializationId: integer({ optional: true, indexed: true }),
}) {}
