/*
 * Chooses the subtitle: the search hint first, then `#` with the topic's name, then a service or
 * general name.
 */
import type { ShownTopic } from "@/data/protocol"
import { common, getTopicDisplayName, SERVICE_TOPIC_NAMES } from "@/foundation"

/** The text below the room's name. */
export const describeTopic = ({ id, name }: ShownTopic, isSearching = false): string => {
  if (isSearching) return common.searchGroupSubtitle()
  if (name) return `#${getTopicDisplayName(name)}`
  return (SERVICE_TOPIC_NAMES[id] ?? common.generalTopicName)()
}
