import type { ShownTopic } from "@/data/protocol"
import { common, DEFAULT_TOPIC_ID, getTopicDisplayName, SHOP_TOPIC_ID } from "@/foundation"

/** The text below the room's name. */
export const describeTopic = ({ id, name }: ShownTopic, isSearching = false): string => {
  if (isSearching) return common.searchGroupSubtitle()
  if (name) return `#${getTopicDisplayName(name)}`
  return (SERVICE_NAMES[id] ?? common.generalTopicName)()
}

const SERVICE_NAMES: Partial<Record<string, () => string>> = {
  [SHOP_TOPIC_ID]: common.shopTopicName,
  [DEFAULT_TOPIC_ID]: common.generalTopicName,
}
