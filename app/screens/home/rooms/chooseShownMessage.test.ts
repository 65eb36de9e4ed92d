/*
 * Checks which of a draft, the room's last message and the last user message wins. The cases pass
 * plain objects with just a time and a comment flag, the two fields that the choice reads.
 */
import { expect, test } from "vitest"
import { chooseShownMessage } from "./chooseShownMessage"

const at = (minute: number, isComment = false) => ({
  created: new Date(minute * 60_000),
  isComment,
})
/**
 * The draft is the oldest at minute 0, so it can't win by its time. The comment is the newest at
 * minute 7 and still loses to the post from minute 5.
 */
const [draft, post, notice, comment, earlier] = [at(0), at(5), at(6), at(7, true), at(1)]

test.each([
  [
    "a draft, even if there are later messages",
    { draft, lastMessage: notice, lastUserMessage: post },
    draft,
  ],
  [
    "a notification that is newer than the last post",
    { lastMessage: notice, lastUserMessage: post },
    notice,
  ],
  [
    "the last post if it is newer than a notification",
    { lastMessage: earlier, lastUserMessage: post },
    post,
  ],
  ["the last post, not a comment", { lastMessage: comment, lastUserMessage: post }, post],
  ["a comment if there is nothing else", { lastMessage: comment }, comment],
  [
    "a post that isn't the room's last message yet",
    { lastMessage: null, lastUserMessage: post },
    post,
  ],
  ["nothing", {}, undefined],
])("shows %s", (_, messages, expected) => {
  // Compares by identity, so an equal copy would fail.
  expect(chooseShownMessage(messages)).toBe(expected)
})
