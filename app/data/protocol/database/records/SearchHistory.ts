import { date, recordClass, text } from "@/platform/database"

/** A text that the viewer searched for. */
export class SearchHistory extends recordClass("SearchHistory", "content", {
  /** Changes each time the text is searched for. */
  id: text(),
  content: text({ indexed: true }),
  /** The time of the last search for this text. */
  date: date({ indexed: true }),
}) {}
