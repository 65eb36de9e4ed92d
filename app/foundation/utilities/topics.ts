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
  const candidates = storedNames(typed)
  return topics.find((topic) => candidates.includes(topic.name.toLowerCase()))?.id ?? null
}

const storedNames = (typed: string): readonly string[] => {
  switch (typed) {
    case TopicName.GENERAL:
    case common.defaultTopicName().toLowerCase():
      return [GENERAL_TOPIC_NAME.toLowerCase(), TopicName.GENERAL]
    case common.paymentsTopicName().toLowerCase():
      return [TopicName.PAYMENTS]
    case common.receiptsTopicName().toLowerCase():
      return [TopicName.RECEIPTS]
    default:
      return [typed]
  }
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
