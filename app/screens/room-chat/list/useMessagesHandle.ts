import { type RefObject, useImperativeHandle } from "react"
import type { HistoryListHandle } from "./HistoryList"
import type { MessagesProps } from "./types"

/** Lets the screen scroll the list to a position in `messages`. */
export const useMessagesHandle = (
  { messages, ref }: Pick<MessagesProps, "messages" | "ref">,
  list: RefObject<HistoryListHandle | null>,
): void =>
  useImperativeHandle(ref, () => ({
    scrollToIndex: ({ index, animated }) => {
      // The newest message may be a comment, which isn't in the list.
      if (index === 0) list.current?.scrollToOffset({ offset: 0, animated })
      else if (messages[index]) list.current?.show(messages[index])
    },
    scrollToOffset: (place) => list.current?.scrollToOffset(place),
  }))
