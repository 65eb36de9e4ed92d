import type { MenuPopupAction } from "@/ui"
import { messages } from "../messages"

export enum ActionType {
  Unfollow,
  Mute,
  Delete,
  Lock,
}

export type TopicMenuState = {
  isMuted: boolean
  isLocked: boolean
  canLock: boolean
  canDelete: boolean
}

/** The entries of a topic's menu, in order. */
export const actions = (
  topic: TopicMenuState & { onAction: (action: { type: ActionType }) => void },
): MenuPopupAction[] => {
  const { isMuted, isLocked, canLock, canDelete } = topic
  const entry = (
    type: ActionType,
    title: string,
    name: NonNullable<MenuPopupAction["leftIcon"]>["name"],
  ) => ({ title, leftIcon: { name }, onPress: () => topic.onAction({ type }) })
  return [
    isMuted
      ? entry(ActionType.Mute, messages.unmuteTopic(), "bell-crossed")
      : entry(ActionType.Mute, messages.muteTopic(), "bell-bold"),
    canLock &&
      (isLocked
        ? entry(ActionType.Lock, messages.unlockTopic(), "free-posting")
        : entry(ActionType.Lock, messages.lockTopic(), "admin-posting")),
    entry(ActionType.Unfollow, messages.unfollowTopic(), "eye-crossed"),
    canDelete && entry(ActionType.Delete, messages.deleteTopic(), "trash"),
  ].filter((action) => action !== false)
}
