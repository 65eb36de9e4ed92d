import { canCreateTopic, type InRoom } from "@/data/permissions"
import type { Topic } from "@/data/protocol"
import { isHIX, isPayPost, isPelno, RoomType, topicState } from "@/foundation"

export type Strip = {
  /** Those that have a tab, from the start. */
  shownIds: readonly string[]
  /** The current topic has been brought to the end, from among those without a tab. */
  isCurrentAtEnd: boolean
  hasShop: boolean
  allowedToAddTopics: boolean
  /** There is nothing to see in a list of the topics. */
  isEmptyTopics: boolean
}

/** What the strip shows. `topics` are all that the room has, the newest activity first. */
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

const MOST = 10

const chooseShown = (
  ids: readonly string[],
  currentId: string,
): Pick<Strip, "shownIds" | "isCurrentAtEnd"> =>
  ids.indexOf(currentId) < MOST
    ? { shownIds: ids.slice(0, MOST), isCurrentAtEnd: false }
    : { shownIds: [...ids.slice(0, MOST - 2), currentId], isCurrentAtEnd: true }
