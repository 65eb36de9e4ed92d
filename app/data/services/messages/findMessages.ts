import type { Message } from "@/data/protocol"
import { inSlices } from "@/foundation"
import type { Results } from "@/platform/database"
import { literal, showing } from "./filters"

/**
 * Searches any number of messages without blocking the page, newest first. Yields the messages found
 * in each slice of the search. The caller can end it after each of them.
 */
export const findMessages = (
  messages: Results<Message>,
  searchValue: string,
): AsyncGenerator<Message[]> => {
  // Most messages don't contain the text at all, and the first pattern is much faster.
  const patterns = [literal, showing].map((pattern) => new RegExp(pattern(searchValue), "iu"))
  const isFound = ({ _content }: Message) =>
    _content !== null && patterns.every((pattern) => pattern.test(_content))
  return inSlices(search(messages, isFound))
}

/**
 * Sorting all messages at once would block the page, so they are grouped by day, and only those
 * found are sorted.
 */
function* search(
  messages: Results<Message>,
  isFound: (message: Message) => boolean,
): Iterable<Message | undefined> {
  const days = new Map<number, Message[]>()
  for (const message of messages.scan()) {
    const day = Math.floor(message.created.getTime() / DAY)
    const others = days.get(day)
    if (others) others.push(message)
    else days.set(day, [message])
    yield undefined
  }
  for (const day of [...days.keys()].sort((a, b) => b - a)) {
    const found: Message[] = []
    for (const message of days.get(day)!) {
      if (isFound(message)) found.push(message)
      yield undefined
    }
    yield* found.sort((a, b) => b.created.getTime() - a.created.getTime())
  }
}

const DAY = 86_400_000
