import { integer, recordClass, text } from "@/platform/database"

/** A suggested reply in the medical edition. */
export class MessageSuggest extends recordClass("MessageSuggest", "id", {
  id: integer({ indexed: true }),
  message: text({ indexed: true }),
  /** The role of the users who get this suggestion. */
  role: text({ optional: true, indexed: true }),
  /** The medical field of the suggestion. */
  specializationId: integer({ optional: true, indexed: true }),
}) {}
