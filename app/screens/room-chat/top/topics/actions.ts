/*
 * Builds the menu entries from the topic's state and the viewer's rights. A press only hands the
 * type of the action to `onAction`, which does the work.
 */
import type { MenuPopupAction } from "@/ui"
import { texts } from "../texts"

/**
 * `Unfollow` is 0, so a truthiness test on a type would miss it.
 */
export enum ActionType {
  Unfollow,
  Mute,
  Delete,
  Lock,
}

type TopicMenuState = {
  isMuted: boolean
  isLocked: boolean
  canLock: boolean
  canDelete: boolean
}

/** The entries of a topic's menu, in order. */
export const actions = (
  topic: TopicMenuState & { onAction: (action: { type: ActionType }) => unknown },
): MenuPopupAction[] => {
  const { isMuted, isLocked, canLock, canDelete } = topic
  const entry = (
    type: ActionType,
    title: string,
    name: NonNullable<MenuPopupAction["leftIcon"]>["name"],
  ) => ({ title, leftIcon: { name }, onPress: () => topic.onAction({ type }) })
  // A missing right leaves `false` in the array, and the filter removes it: without `canLock` and
  // `canDelete`, only the entries for mute and unfollow remain.
  return [
    isMuted
      ? entry(ActionType.Mute, texts.unmuteTopic(), "bell-crossed")
      : entry(ActionType.Mute, texts.muteTopic(), "bell-bold"),
    canLock &&
      (isLocked
        ? entry(ActionType.Lock, texts.unlockTopic(), "free-posting")
        : entry(ActionType.Lock, texts.lockTopic(), "admin-posting")),
    entry(ActionType.Unfollow, texts.unfollowTopic(), "eye-crossed"),
    canDelete && entry(ActionType.Delete, texts.deleteTopic(), "trash"),
  ].filter((action) => action !== false)
}
