/*
 * Collects the tab and the row of a topic with their swipe keys.
 */
import { TopicRow } from "./TopicRow"
import { TopicTab } from "./TopicTab"
import { swipeableAction } from "./topicActions"

export const TopicsList = {
  HorizontalListItem: TopicTab,
  VerticalListItem: TopicRow,
  swipeableAction,
} as const
