/*
 * Flattens the grouped Unicode data into one list for the search and indexes the same entries by
 * category for the tabs. Both are built once, when the module loads, and keep the order of the
 * data.
 */
import groups from "unicode-emoji-json/data-by-group.json"

export type EmojiEntry = {
  char: string
  /** In English. */
  name: string
  category: string
}

/** Merges two groups of the data into one tab. */
const categoryOf = (group: string) =>
  group === "Smileys & Emotion" || group === "People & Body" ? "Smileys & People" : group

export const emojis: readonly EmojiEntry[] = groups.flatMap((group) =>
  group.emojis.map(({ emoji, name }) => ({ char: emoji, name, category: categoryOf(group.name) })),
)

const byCategory = new Map<string, EmojiEntry[]>()
for (const entry of emojis) {
  const entries = byCategory.get(entry.category)
  if (entries) entries.push(entry)
  else byCategory.set(entry.category, [entry])
}

export const emojisOf = (category: string): readonly EmojiEntry[] => byCategory.get(category) ?? []

/**
 * Without the check for an empty text, every emoji would match, since each name includes the empty
 * string.
 */
export const findEmojis = (text: string): readonly EmojiEntry[] => {
  const searchText = text.toLowerCase()
  return searchText ? emojis.filter(({ name }) => name.toLowerCase().includes(searchText)) : []
}
