import type { Topic } from "@/data/protocol"
import { findHashtags, getTopicDisplayName } from "@/foundation"

/**
 * Returns whether the text contains the complete hashtag of a topic. While the caret is at the end
 * of the hashtag, it doesn't count if another name starts the same: "#art" may become "#artists".
 */
export const hasNamedTopic = (
  text: string,
  caret: number | undefined,
  topics: readonly Pick<Topic, "id" | "name">[],
): boolean => {
  const named = findHashtags(text, topics).find(({ topic }) => topic)
  if (!named) return false
  const names = topics.flatMap((topic) => [topic.name, getTopicDisplayName(topic.name)])
  if (!names.includes(named.name)) return false
  const isCaretAtEnd = (caret ?? text.length) === named.end
  return (
    !isCaretAtEnd || !names.some((name) => name !== named.name && isBeginning(named.name, name))
  )
}

const isBeginning = (name: string, other: string) =>
  other.toLowerCase().startsWith(name.toLowerCase())
