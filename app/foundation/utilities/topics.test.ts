/*
 * Checks how topic names are displayed, how hashtags are read from a text and how a typed name
 * leads to a topic id. The tables pair inputs with expected results, including missing and
 * unmatched ones. The id lookups share one list of records, while the hashtag cases build theirs
 * from plain names.
 */
import { expect, test } from "vitest"
import { findHashtags, getTopicDisplayName, getTopicIdByName, getTopicName } from "./topics"

test.each([
  [" __general_topic__ ", "General"],
  ["general", "general"],
  ["__billings_topic__", "Billing"],
  [" News ", "News"],
  [undefined, ""],
])("%s is shown as %s", (name, expected) => expect(getTopicDisplayName(name)).toBe(expected))

test.each([
  ["hello #big_news today", "big_news"],
  ["one#two", null],
  [undefined, null],
])("topic in %s", (text, expected) => expect(getTopicName(text)).toBe(expected))

const topics = [
  { id: "1", name: "News" },
  { id: "2", name: "__payments_topic__" },
  { id: "3", name: "General" },
  { id: "4", name: "Shop" },
]
// "shop" yields "__shop__" although record 4 is also named Shop, because the two service names are
// compared before the list is searched.
test.each([
  ["ALL events", "__general__"],
  ["shop", "__shop__"],
  ["general", "3"],
  ["__general_topic__", "3"],
  ["payments", "2"],
  ["NEWS", "1"],
  ["unknown", null],
  ["", null],
])("%s means topic %s", (name, expected) => {
  expect(getTopicIdByName({ topics, name })).toBe(expected)
})

// "#lost and founded" yields only "lost": the text after a known name must end the hashtag, and
// "ed" doesn't.
test.each([
  ["Read #news.", ["news=News"]],
  ["#newsletter and #unknown", ["newsletter=", "unknown="]],
  ["no#news, # alone", []],
  ["#lost and found or #lost and founded", ["lost and found=Lost and found", "lost="]],
  ["Come to #🎉, not to #🎉party", ["🎉=🎉"]],
  ["#हिन्दी #ह", ["हिन्दी=हिन्दी", "ह="]],
  ["#payments\n#General", ["payments=__payments_topic__", "General=__general_topic__"]],
])("the hashtags in %j", (text, expected) => {
  const names = ["News", "Lost and found", "🎉", "हिन्दी", "__payments_topic__", "__general_topic__"]
  const found = findHashtags(
    text,
    names.map((name) => ({ name })),
  )
  expect(found.map(({ name, topic }) => `${name}=${topic?.name ?? ""}`)).toEqual(expected)
  // Checks `end`, which the comparison above leaves out.
  for (const { name, end } of found) expect(text.slice(0, end).endsWith(`#${name}`)).toBe(true)
})
