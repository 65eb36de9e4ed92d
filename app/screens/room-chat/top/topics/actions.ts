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
  isGroupRoom: boolean
  /** The one that every room starts with. */
  isGeneralTopic: boolean
  /** The viewer is an admin of the room. */
  isAdmin: boolean
  /** The viewer is an admin, or has created the topic. */
  isCreatorOrAdmin: boolean
}

/** What the viewer can do with a topic. */
export const actions = (
  topic: TopicMenuState & { onAction: (action: { type: ActionType }) => void },
): MenuPopupAction[] => {
  const { isMuted, isLocked, isGroupRoom, isGeneralTopic, isAdmin, isCreatorOrAdmin } = topic
  const entry = (
    type: ActionType,
    title: string,
    name: NonNullable<MenuPopupAction["leftIcon"]>["name"],
  ) => ({ title, leftIcon: { name }, onPress: () => topic.onAction({ type }) })
  return [
    isMuted
      ? entry(ActionType.Mute, messages.unmuteTopic(), "bell-crossed")
      : entry(ActionType.Mute, messages.muteTopic(), "bell-bold"),
    isGroupRoom &&
      isAdmin &&
      (isLocked
        ? entry(ActionType.Lock, messages.unlockTopic(), "free-posting")
        : entry(ActionType.Lock, messages.lockTopic(), "admin-posting")),
    entry(ActionType.Unfollow, messages.unfollowTopic(), "eye-crossed"),
    !isGeneralTopic &&
      isCreatorOrAdmin &&
      entry(ActionType.Delete, messages.deleteTopic(), "trash"),
  ].filter((action) => action !== false)
}
