import type { Topic } from "@/data/protocol"
import { InactiveTopicType, topicState } from "@/foundation"

/**
 * Divides the inactive topics of a room: those that the viewer no longer follows, and deleted ones.
 */
export const selectInactive = (topics: readonly Topic[], mode: InactiveTopicType): Topic[] =>
  topics.filter(
    ({ state }) => (state === topicState.DELETED) === (mode === InactiveTopicType.DELETED),
  )
