import { TopicName } from "../constants/enums"
import { HASHTAG_END_REG_EXP, HASHTAG_REG_EXP } from "../constants/patterns"
import { DEFAULT_TOPIC_ID, GENERAL_TOPIC_NAME, SHOP_TOPIC_ID } from "../constants/topics"
import { common } from "../texts/common"

/** The name that users see instead of a topic's stored name. */
export const getTopicDisplayName = (name?: string | null): string => {
  const stored = typeof name === "string" ? name.trim() : ""
  return DISPLAY_NAMES.get(stored)?.() ?? stored
}

/** The names of the topics that have no record. */
export const SERVICE_TOPIC_NAMES: Partial<Record<string, () => string>> = {
  [DEFAULT_TOPIC_ID]: common.generalTopicName,
  [SHOP_TOPIC_ID]: common.shopTopicName,
}

/** The name of the first hashtag, which determines the topic of a message. */
export const getTopicName = (text?: string | null): string | null =>
  HASHTAG_REG_EXP.exec(text ?? "")?.[0]
    .trim()
    .slice(1) ?? null

export type Hashtag<Topic> = {
  /** As it is written in the text, without the "#". */
  name: string
  /** The position after the hashtag. */
  end: number
  /** The topic with this name, ignoring case. */
  topic?: Topic
}

/**
 * Finds all hashtags of a text. The names of the given topics are found even if they contain
 * characters that otherwise end a hashtag, such as spaces or emoji.
 */
export const findHashtags = <Topic extends { name: string }>(
  text: string,
  topics: readonly Topic[],
): Hashtag<Topic>[] =>
  Array.from(text.matchAll(SIGNS), ({ 0: sign, index }): Hashtag<Topic> | undefined => {
    const start = index + sign.length
    const rest = text.slice(start)
    const [known] = topics
      .flatMap((topic) =>
        [topic.name, getTopicDisplayName(topic.name)].map((name) => ({ name, topic })),
      )
      .filter(({ name }) => isFirstWord(rest, name))
      .sort((one, other) => other.name.length - one.name.length)
    const name = known
      ? rest.slice(0, known.name.length)
      : getTopicName(`#${rest.split(/\s/, 1)[0]}`)
    return name ? { name, end: start + name.length, topic: known?.topic } : undefined
  }).filter((hashtag) => hashtag !== undefined)

const SIGNS = /(?:^|\s)#/g

const isFirstWord = (text: string, name: string): boolean =>
  text.slice(0, name.length).toLowerCase() === name.toLowerCase() &&
  !HASHTAG_END_REG_EXP.test(text.slice(name.length))

/** Finds a topic by its stored or displayed name, ignoring case. */
export const getTopicIdByName = ({
  topics,
  name,
}: {
  topics?: readonly { id: string; name: string }[] | null
  name?: string | null
}): string | null => {
  if (!topics || !name) return null
  const typed = name.toLowerCase()
  if (typed === common.generalTopicName().toLowerCase()) return DEFAULT_TOPIC_ID
  if (typed === common.shopTopicName().toLowerCase()) return SHOP_TOPIC_ID
  return topics.find((topic) => isTopicNamed(topic.name, name))?.id ?? null
}

/**
 * Whether people call a topic by this name: the stored or the displayed one, ignoring case. In all
 * languages, "General" also means the general topic.
 */
export const isTopicNamed = (stored: string, name: string): boolean => {
  const shown = getTopicDisplayName(stored)
  const isGeneral = shown === common.defaultTopicName()
  const names = [stored, shown, ...(isGeneral ? [GENERAL_TOPIC_NAME, TopicName.GENERAL] : [])]
  return names.some((known) => known.toLowerCase() === name.toLowerCase())
}

const DISPLAY_NAMES = new Map<string, () => string>([
  [GENERAL_TOPIC_NAME, common.defaultTopicName],
  [TopicName.GENERAL, common.defaultTopicName],
  [TopicName.PAYMENTS, common.paymentsTopicName],
  [TopicName.SUBSCRIPTIONS, common.subscriptionsTopicName],
  [TopicName.RECEIPTS, common.receiptsTopicName],
  [TopicName.RED_ENVELOPES, common.receiptsRedEnvelopes],
  [TopicName.SHOP, common.shopTopicName],
  [TopicName.ORDERS, common.ordersTopicName],
  [TopicName.BILLINGS, common.billingsTopicName],
  [TopicName.REACTIONS, common.reactionsTopicName],
])
