/*
 * Searches the current room for a text and shows the matches in a `HistoryList`, below a bar with
 * their number. As no `startAt` is passed, the list opens at its end.
 */
import { useSearchMessages } from "@/data/hooks"
import { hasOtherRecords } from "@/foundation"
import { useChat } from "../ChatProvider"
import { HistoryList } from "./HistoryList"
import { type ListContext, renderMessage } from "./MessageRow"
import { SearchResultsBar } from "./SearchResultsBar"
import { chooseSeparator } from "./separators"

/** The messages of a room that contain a text. */
export const FoundMessages = ({ searchValue, context, isPaused }: FoundMessagesProps) => {
  const search = { searchValue, roomId: useChat().room.id }
  // Until there is a result, the list is empty and the count is 0.
  const { data: messages = [] } = useSearchMessages(search, hasOtherRecords)
  return (
    <>
      <SearchResultsBar count={messages.length} />
      <HistoryList
        isPaused={isPaused}
        messages={messages}
        renderMessage={renderMessage}
        shared={{ ...context, chooseSeparator }}
      />
    </>
  )
}

type FoundMessagesProps = {
  searchValue: string
  /**
   * `chooseSeparator` is left out because this component adds its own.
   */
  context: Omit<ListContext, "chooseSeparator">
  isPaused: boolean
}
