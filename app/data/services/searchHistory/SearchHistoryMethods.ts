/*
 * Keeps the search texts in the `SearchHistory` table of the session's database; without a
 * database, the writing methods do nothing.
 */
import type { SearchHistory } from "@/data/protocol"
import { generateUUID } from "@/foundation"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"

/** The texts that the viewer has searched for. Without a session the list is empty. */
export class SearchHistoryMethods {
  /** Newest first. */
  getSearchHistory(this: Api): ReaderPair<Results<SearchHistory>> {
    return [this.database?.getCollection("SearchHistory").sorted("date", true)]
  }

  pushSearchHistory(this: Api, { id, content }: { id?: string; content: string }): void {
    // A repeated text replaces its earlier entry, and the new date moves it to the top.
    this.database?.safeSave("SearchHistory", {
      id: id || generateUUID(),
      content,
      date: new Date(),
    })
  }

  deleteSearchHistoryByKey(this: Api, content: string): void {
    // The text itself serves as the key here, not the `id` given to `pushSearchHistory`.
    this.database?.deleteByIds("SearchHistory", [content])
  }

  deleteAllSearchHistory(this: Api): void {
    this.database?.emptyTable("SearchHistory")
  }
}
