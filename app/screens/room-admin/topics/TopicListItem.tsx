/*
 * Shows a topic as a row and carries out the actions behind it. Starting from the id, the
 * component fetches the topic, its last user message, the author of that message and the unread
 * counter. `useTopicActions` turns the key of a pressed action into the matching call. With
 * `inactiveMode` set, the row opens another route, can't be locked and shows no unread messages.
 */
import { memo, useMemo } from "react"
import {
  hasNewDetails,
  useApi,
  useFollowTopic,
  useGetLastUserMessage,
  useGetTopic,
  useGetUnreadMessagesCounter,
  useGetUser,
  useMuteTopic,
  useUnfollowTopic,
} from "@/data/hooks"
import { canLockTopic } from "@/data/permissions"
import type { Room, Topic, User } from "@/data/protocol"
import { failureAlert, getTopicDisplayName, type InactiveTopicType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { TopicsList } from "@/ui"

/** A topic with its latest message. Members can swipe it to mute, lock or (un)follow it. */
export const TopicListItem = memo(({ topicId, room, viewer, inactiveMode }: TopicListItemProps) => {
  const roomId = room.id
  const topic = useGetTopic({ id: topicId }, hasNewDetails).data
  const message = useGetLastUserMessage({ roomId, topicId }).data
  // The id is undefined as long as there is no message.
  const author = useGetUser({ id: message?.creatorId }).data
  const unreadCounter = useGetUnreadMessagesCounter({ roomId, topicId }).data
  // Read again only when `message` is another object, so the row gets the same value in the
  // renders between.
  const content = useMemo(() => message?.content, [message])
  // Stands before the early return because hooks must run in the same order at each render. That
  // is why it accepts a missing topic.
  const act = useTopicActions(topic)
  if (!topic) return null

  const open = () =>
    inactiveMode
      ? Navigation.navigate("RoomChatInactiveTopic", {
          roomId,
          topicId,
          inactiveMode,
          disableBackToRooms: true,
        })
      : Navigation.navigate("RoomChat", { roomId, topicId })
  // In a peeked room no action handler is passed, so `act` can't be reached from the row.
  return (
    <TopicsList.VerticalListItem
      id={topicId}
      name={getTopicDisplayName(topic.name)}
      image={author?.avatar}
      state={topic.state}
      muted={topic.muted}
      unfollowed={topic.unfollowed}
      isLocked={topic.isLocked}
      canLock={!inactiveMode && canLockTopic({ room, viewer, topic })}
      unreadCounter={inactiveMode ? 0 : unreadCounter}
      messageContent={content}
      messageType={message?.type}
      messageState={message?.state}
      messageCreatorName={author?.visibleAs}
      messageDate={message?.created.toISOString()}
      onPressItem={open}
      onPressAction={room.isPeeked ? undefined : ({ action }) => act(action.key)}
    />
  )
})

type TopicListItemProps = {
  topicId: string
  room: Room
  viewer: User
  /** Set in the lists of unfollowed and of deleted topics. */
  inactiveMode?: InactiveTopicType
}

/**
 * The keys that `act` compares with. Other keys do nothing.
 */
const { NOTIFICATION, LOCK, FOLLOW, UNFOLLOW } = TopicsList.swipeableAction

const useTopicActions = (topic: Topic | undefined) => {
  const toggleMute = useMuteTopic()
  const lockTopic = useApi("lockTopic")
  const followTopic = useFollowTopic()
  const unfollowTopic = useUnfollowTopic()
  return async (action: string) => {
    if (!topic) return
    const { id, roomId, isLocked } = topic
    // Visible at once, so the row doesn't wait for the answer.
    if (action === NOTIFICATION) return void toggleMute({ id })?.catch(failureAlert)
    // Covers the awaited calls only. Muting isn't awaited, so it has a `catch` of its own.
    try {
      // Sends the opposite of the state last rendered: a locked topic gets `isLock: false`.
      if (action === LOCK) await lockTopic({ roomId, topicId: id, isLock: !isLocked })
      if (action === FOLLOW) await followTopic({ id })
      if (action === UNFOLLOW) await unfollowTopic({ id })
    } catch (failure) {
      failureAlert(failure)
    }
  }
}
