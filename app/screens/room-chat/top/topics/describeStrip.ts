import type { Room, Topic, User } from "@/data/protocol"
import { isHIX, isPayPost, isPelno, RoomType, topicState } from "@/foundation"

type RoomOfStrip = Pick<
  Room,
  "type" | "admins" | "isTopicCreationRestricted" | "isPeeked" | "paymentRule"
>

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
export const describeStrip = (strip: {
  room: RoomOfStrip
  viewer: Pick<User, "id">
  topics: readonly Pick<Topic, "id" | "unfollowed" | "state">[]
  topicId: string
}): Strip => {
  const { room, viewer, topics, topicId } = strip
  const followed = topics.filter(
    ({ unfollowed, state }) => !unfollowed && state !== topicState.DELETED,
  )
  const shown = chooseShown(
    followed.map(({ id }) => id),
    topicId,
  )
  const isNotice = room.type === RoomType.NOTIFICATION_CHANNEL
  const isFree = !room.isPeeked && room.type !== RoomType.CHANNEL && !room.isTopicCreationRestricted
  return {
    ...shown,
    hasShop: isPayPost(room.paymentRule) && !isNotice && (isPelno || isHIX),
    allowedToAddTopics: !isNotice && (isFree || room.admins.includes(viewer.id)),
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
