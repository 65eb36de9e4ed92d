import type { Topic } from "@/data/protocol"
import { getTopicDisplayName, getTopicIdByName, getTopicName, HASHTAG_REG_EXP } from "@/foundation"

type Topics = readonly Pick<Topic, "id" | "name">[]

/** What has to be said about the topic that a text names, if anything. */
export type TopicNotice = {
  topicName: string
  /** Only admins can write there; otherwise the topic will be created. */
  isPaused: boolean
}

export const describeNamedTopic = (
  text: string,
  {
    activeTopics,
    storedTopics,
  }: {
    /** Where the viewer can write. */
    activeTopics: Topics
    storedTopics: Topics
  },
): TopicNotice | undefined => {
  const topicName = getTopicName(text)
  if (!topicName || getTopicIdByName({ topics: activeTopics, name: topicName })) return undefined
  return { topicName, isPaused: storedTopics.some(({ name }) => name === topicName) }
}

/**
 * Whether a text that waits for its topic has named one. As long as the name is being written, it
 * must not be the beginning of another: "#art" may become "#artists".
 */
export const hasNamedTopic = (text: string, caret: number | undefined, topics: Topics): boolean => {
  const hashtag = HASHTAG_REG_EXP.exec(text)
  const name = getTopicName(text)
  if (!hashtag || !name) return false
  const names = topics.flatMap((topic) => [topic.name, getTopicDisplayName(topic.name)])
  if (!names.includes(name)) return false
  const isBeingWritten = (caret ?? text.length) === hashtag.index + hashtag[0].length
  return !isBeingWritten || !names.some((other) => other !== name && isBeginning(name, other))
}

const isBeginning = (name: string, other: string) =>
  other.toLowerCase().startsWith(name.toLowerCase())
