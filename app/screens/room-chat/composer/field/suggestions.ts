import type { Topic, User } from "@/data/protocol"
import { getTopicDisplayName } from "@/foundation"
import { type ShownText, storedBefore } from "./shownText"

/**
 * Returns the part of the current word before the caret. A complete mention is a token here, so it
 * isn't taken for a word that starts with "@".
 */
export const wordAt = (shown: ShownText, caret: number): string =>
  storedBefore(shown, caret).split(/\s/).at(-1) ?? ""

/** Finds people for a word such as "@ann". Returns undefined if the word doesn't start with "@". */
export const findMentionUsers = (
  members: readonly User[],
  word: string,
): readonly User[] | undefined => {
  if (!word.startsWith("@")) return undefined
  const searched = word.slice(1).toLowerCase()
  if (!searched) return members
  return members.filter(({ visibleAs }) => visibleAs.toLowerCase().includes(searched))
}

/** Finds topics for a word such as "#art". Returns undefined if the word doesn't start with "#". */
export const getTopicsForDropdown = ({
  topics,
  lastWord,
}: {
  topics?: readonly Pick<Topic, "name">[]
  lastWord?: string
}): { id: string; name: string }[] | undefined => {
  if (!topics || !lastWord?.startsWith("#")) return undefined
  const searched = lastWord.slice(1).toLowerCase()
  return topics
    .map(({ name }) => getTopicDisplayName(name))
    .filter((name) => name.toLowerCase().includes(searched))
    .map((name) => ({ id: name, name }))
}
