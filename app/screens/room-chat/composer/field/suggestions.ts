import type { Topic, User } from "@/data/protocol"
import { getTopicDisplayName } from "@/foundation"
import { type ShownText, storedBefore } from "./shownText"

/** The word that is being written. Only blanks part words here, and a mention is no word. */
export const wordAt = (shown: ShownText, caret: number): string =>
  storedBefore(shown, caret).split(" ").at(-1) ?? ""

/** People whose shown name holds what stands behind the "@" of the word. */
export const findMentionUsers = (
  members: readonly User[],
  word: string,
): readonly User[] | undefined => {
  if (!word.startsWith("@")) return undefined
  const searched = word.slice(1).toLowerCase()
  if (!searched) return members
  return members.filter(({ visibleAs }) => visibleAs.toLowerCase().includes(searched))
}

/** Topics whose shown name holds what stands behind the "#" of the word. */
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
