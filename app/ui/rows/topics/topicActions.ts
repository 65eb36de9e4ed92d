/*
 * Builds the swipe actions of a topic from its state and the viewer's rights. The actions carry
 * only a key, an icon and a filled state; the caller adds the press handler and interprets the
 * key.
 */
import { common, topicState, user } from "@/foundation"
import type { SwipeAction } from "../../components/SwipeableRow"
import { swipeButton } from "../swipeButton"
import { texts } from "../texts"

/** The keys of a topic's swipe actions. */
export const swipeableAction = {
  LOCK: "LOCK",
  INFO: "INFO",
  NOTIFICATION: "NOTIFICATION",
  WATCH: "WATCH",
  FOLLOW: "FOLLOW",
  UNFOLLOW: "UNFOLLOW",
} as const

/**
 * A missing flag counts as false, so an empty object gives the actions for muting and unfollowing.
 */
export type TopicRights = {
  state?: topicState | null
  muted?: boolean
  /** Whether the viewer may lock and unlock the topic. */
  canLock?: boolean
  isLocked?: boolean
  unfollowed?: boolean
}

/** Each icon shows the result of a press. */
export const topicActions = (topic: TopicRights): SwipeAction[] => {
  const { state, muted, canLock, isLocked, unfollowed } = topic
  // A deleted topic offers nothing, whatever the other flags say.
  if (state === topicState.DELETED) return []
  // A muted topic gets the icon with sound, the label for unmuting and a filled button.
  const notification = swipeButton(
    swipeableAction.NOTIFICATION,
    {
      name: muted ? "volume-on-filled" : "volume-off-filled",
      testID: "muted_topic_icon",
      accessibilityLabel: muted ? user.unmute() : user.mute(),
    },
    muted,
  )
  const lock = swipeButton(
    swipeableAction.LOCK,
    {
      name: isLocked ? "free-posting" : "admin-posting",
      testID: "lock_topic_icon",
      accessibilityLabel: isLocked ? texts.unlockTopic() : texts.lockTopic(),
    },
    isLocked,
  )
  // Both variants share a `testID`, so tell them apart by key or label.
  const follow = unfollowed
    ? swipeButton(swipeableAction.FOLLOW, {
        name: "eye-filled",
        testID: "follow_topic_icon",
        accessibilityLabel: common.follow(),
      })
    : swipeButton(swipeableAction.UNFOLLOW, {
        name: "eye-crossed",
        testID: "follow_topic_icon",
        accessibilityLabel: texts.unfollowTopic(),
      })
  // The order of the list is the order in which the row receives the actions.
  return canLock ? [notification, lock, follow] : [notification, follow]
}
