import type { SearchHistory } from "@/data/protocol"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"

/** The texts that the viewer searched for. Without a session there are none. */
export class SearchHistoryMethods {
  /** Newest first. */
  getSearchHistory(this: Api): ReaderPair<Results<SearchHistory>> {
    throw new Error("not built")
  }

  pushSearchHistory(this: Api, _search: { id?: string; content: string }): void {
    throw new Error("not built")
  }

  deleteSearchHistoryByKey(this: Api, _content: string): void {
    throw new Error("not built")
  }

  deleteAllSearchHistory(this: Api): void {
    throw new Error("not built")
  }
}
