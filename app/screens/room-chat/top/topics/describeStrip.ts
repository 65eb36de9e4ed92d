import { canCreateTopic, type InRoom } from "@/data/permissions"
import type { Topic } from "@/data/protocol"
import { isHIX, isPayPost, isPelno, RoomType, topicState } from "@/foundation"

type Strip = {
  /** Ids of the topics that have a tab, in order. */
  shownIds: readonly string[]
  /** The current topic isn't among the first ones, so it has the last tab. */
  isCurrentAtEnd: boolean
  hasShop: boolean
  allowedToAddTopics: boolean
  /** All topics already have a tab, so a list of topics would show nothing else. */
  isEmptyTopics: boolean
}

/**
 * Decides what the strip shows.
 *
 * @param topics all topics of the room, the latest activity first
 */
export const describeStrip = (
  chat: InRoom & { topic: { id: string } },
  topics: readonly Pick<Topic, "id" | "unfollowed" | "state">[],
): Strip => {
  const { room, topic } = chat
  const followed = topics.filter(
    ({ unfollowed, state }) => !unfollowed && state !== topicState.DELETED,
  )
  const shown = chooseShown(
    followed.map(({ id }) => id),
    topic.id,
  )
  const isSold = isPayPost(room.paymentRule) && room.type !== RoomType.NOTIFICATION_CHANNEL
  return {
    ...shown,
    hasShop: isSold && (isPelno || isHIX),
    allowedToAddTopics: canCreateTopic(chat),
    isEmptyTopics: shown.shownIds.length < 2 && followed.length === topics.length,
  }
}

const MAX_TABS = 10

const chooseShown = (
  ids: readonly string[],
  currentId: string,
): Pick<Strip, "shownIds" | "isCurrentAtEnd"> =>
  ids.indexOf(currentId) < MAX_TABS
    ? { shownIds: ids.slice(0, MAX_TABS), isCurrentAtEnd: false }
    : { shownIds: [...ids.slice(0, MAX_TABS - 2), currentId], isCurrentAtEnd: true }
