import { TopicName } from "../constants/enums"
import { HASHTAG_REG_EXP } from "../constants/patterns"
import { DEFAULT_TOPIC_ID, GENERAL_TOPIC_NAME, SHOP_TOPIC_ID } from "../constants/topics"
import { common } from "../texts/common"

/** The name that users see instead of a topic's stored name. */
export const getTopicDisplayName = (name?: string | null): string => {
  const stored = typeof name === "string" ? name.trim() : ""
  return DISPLAY_NAMES.get(stored)?.() ?? stored
}

/** The name of the first hashtag, which determines the topic of a message. */
export const getTopicName = (text?: string | null): string | null =>
  HASHTAG_REG_EXP.exec(text ?? "")?.[0]
    .trim()
    .slice(1) ?? null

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
