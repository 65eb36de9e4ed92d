/*
 * Runs the search on a fake collection that offers nothing but `scan`. It yields the oldest
 * message first, so the expected order can only come from the search itself.
 */
import { expect, test } from "vitest"
import type { Message } from "@/data/protocol"
import type { Results } from "@/platform/database"
import { countPauses } from "@/testing/countPauses"
import { findMessages } from "./findMessages"

const HOUR = 3_600_000

/** Each text is an hour older than the one before. */
const store = (texts: readonly string[]) => {
  // The address is there to be missed: searching "x.y" must find nothing, although each stored
  // content contains it.
  const messages = texts.map((message, index) => ({
    _content: JSON.stringify({ message, url: "https://x.y" }),
    created: new Date(Date.UTC(2024, 4, 1) - index * HOUR),
  }))
  return { scan: () => messages.toReversed() } as unknown as Results<Message>
}

const find = async (messages: Results<Message>, searchValue: string) => {
  const found: string[] = []
  for await (const slice of findMessages(messages, searchValue)) {
    found.push(...slice.map(({ _content }) => JSON.parse(_content!).message))
  }
  return found
}

test.each([
  ["ТЮЛЬПАН", ["тюльпаны", "Тюльпан"]],
  ["猫", ["黒い猫"]],
  ["ÇAY", ["çay"]],
  ['"hi"\n', ['say "hi"\nnow']],
  [".*", ["a.*b"]],
  ["x.y", []],
])("%j is found literally in any script, newest first", async (searched, expected) => {
  const texts = ["тюльпаны", "黒い猫", "çay", 'say "hi"\nnow', "a.*b"]
  // These put "Тюльпан" 65 hours before "тюльпаны", so the two matches fall on different days and
  // the order across days is tested as well.
  const days = Array.from({ length: 60 }, () => "hours go by")
  expect(await find(store([...texts, ...days, "Тюльпан"]), searched)).toEqual(expected)
})

test("the page can respond while many messages are searched", async () => {
  // At one message an hour, these span more than 400 days.
  const messages = store(Array.from({ length: 10_000 }, (_, index) => `Day ${index}`))
  expect(await countPauses(() => find(messages, "day 77"))).toBeGreaterThan(100)
})
