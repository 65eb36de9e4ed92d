import { date, recordClass, text } from "@/platform/database"

/** A text that the viewer searched for. */
export class SearchHistory extends recordClass("SearchHistory", "content", {
  /** New with every search for the text. */
  id: text(),
  content: text({ indexed: true }),
  /** The latest search for it. */
  date: date({ indexed: true }),
}) {}
