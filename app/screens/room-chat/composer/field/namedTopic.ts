import type { Topic } from "@/data/protocol"
import { getTopicDisplayName, getTopicIdByName, getTopicName, HASHTAG_REG_EXP } from "@/foundation"

type Topics = readonly Pick<Topic, "id" | "name">[]

/** A notice about the topic that the hashtag of a text names. */
export type TopicNotice = {
  topicName: string
  /** True if the viewer can't write in the topic. Otherwise, sending the message creates it. */
  isPaused: boolean
}

export const describeNamedTopic = (
  text: string,
  {
    activeTopics,
    storedTopics,
  }: {
    /** The topics in which the viewer can write. */
    activeTopics: Topics
    storedTopics: Topics
  },
): TopicNotice | undefined => {
  const topicName = getTopicName(text)
  if (!topicName || getTopicIdByName({ topics: activeTopics, name: topicName })) return undefined
  return { topicName, isPaused: storedTopics.some(({ name }) => name === topicName) }
}

/**
 * Returns whether the text contains the complete hashtag of a topic. While the caret is at the end
 * of the hashtag, it doesn't count if another name starts the same: "#art" may become "#artists".
 */
export const hasNamedTopic = (text: string, caret: number | undefined, topics: Topics): boolean => {
  const hashtag = HASHTAG_REG_EXP.exec(text)
  const name = getTopicName(text)
  if (!hashtag || !name) return false
  const names = topics.flatMap((topic) => [topic.name, getTopicDisplayName(topic.name)])
  if (!names.includes(name)) return false
  const isCaretAtEnd = (caret ?? text.length) === hashtag.index + hashtag[0].length
  return !isCaretAtEnd || !names.some((other) => other !== name && isBeginning(name, other))
}

const isBeginning = (name: string, other: string) =>
  other.toLowerCase().startsWith(name.toLowerCase())
