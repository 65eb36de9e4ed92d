import type { Message as StoredMessage } from "@/data/protocol"
import { findMessages } from "@/data/services/messages/findMessages"
import { openDatabase, type Results } from "@/platform/database"
import { createCommunity } from "./data"
import { Message } from "./records"
import { median, SEARCHED, use } from "./timing"

/**
 * Measures how the search screen finds messages: the time until the first ones are known, the time
 * until all are, and the longest time for which the search blocks the page.
 */
export const measureSearch = async (count: number) => {
  const { messages } = createCommunity(count)
  const database = await openDatabase({
    name: `search ${count}`,
    key: new Uint8Array(64),
    classes: [Message],
    version: 1,
  })
  database.write(() => {
    for (const message of messages) database.save(Message, message)
  })
  await database.flush()

  const stored = database.all(Message) as unknown as Results<StoredMessage>
  const runs: Awaited<ReturnType<typeof search>>[] = []
  for (const word of [...SEARCHED, ...SEARCHED]) runs.push(await search(stored, word))
  const typical = (key: "first" | "all" | "longest") => median(runs.map((run) => run[key]))
  return { first: typical("first"), all: typical("all"), longest: typical("longest") }
}

const search = async (messages: Results<StoredMessage>, word: string) => {
  const start = performance.now()
  let [found, first, longest, sliceStart] = [0, 0, 0, start]
  const slices = findMessages(messages, word)
  for (let slice = await slices.next(); !slice.done; slice = await slices.next()) {
    const now = performance.now()
    longest = Math.max(longest, now - sliceStart)
    found += slice.value.length
    if (found && !first) first = now - start
    // The next slice starts in a new task.
    sliceStart = performance.now()
  }
  use(found)
  const all = performance.now() - start
  return { first: first || all, all, longest }
}
