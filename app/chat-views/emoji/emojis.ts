import groups from "unicode-emoji-json/data-by-group.json"

export type EmojiEntry = {
  char: string
  /** In English. */
  name: string
  category: string
}

/** Newer data tell apart what people look for in one place. */
const categoryOf = (group: string) =>
  group === "Smileys & Emotion" || group === "People & Body" ? "Smileys & People" : group

export const emojis: readonly EmojiEntry[] = groups.flatMap((group) =>
  group.emojis.map(({ emoji, name }) => ({ char: emoji, name, category: categoryOf(group.name) })),
)

const byCategory = new Map<string, EmojiEntry[]>()
for (const entry of emojis) {
  const known = byCategory.get(entry.category)
  if (known) known.push(entry)
  else byCategory.set(entry.category, [entry])
}

export const emojisOf = (category: string): readonly EmojiEntry[] => byCategory.get(category) ?? []

export const findEmojis = (text: string): readonly EmojiEntry[] => {
  const sought = text.toLowerCase()
  return sought ? emojis.filter(({ name }) => name.toLowerCase().includes(sought)) : []
}
