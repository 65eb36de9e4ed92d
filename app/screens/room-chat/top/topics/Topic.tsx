/*
 * Renders one tab and decides what a press on it does. A press writes the topic's id into the
 * route parameters, and the tab turns active once its parent passes `isActive`. Only the active
 * tab of an ordinary topic mounts a menu, which gets the press event through `useMenuPopup` and
 * the tab's measured place through local state.
 */
import { memo, useCallback, useState } from "react"
import type { GestureResponderEvent } from "react-native"
import { hasNewDetails, useGetTopic, useGetUnreadMessagesCounter } from "@/data/hooks"
import { getTopicDisplayName, SERVICE_TOPIC_IDS, SERVICE_TOPIC_NAMES } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { TopicsList } from "@/ui"
import { useMenuPopup } from "@/ui/hooks"
import type { TabPlace } from "./placeMenu"
import { TopicMenu } from "./TopicMenu"

/** A tab of the strip. A press shows the topic; if it is already shown, its menu opens. */
export const Topic = memo(({ roomId, topicId, isActive, isRoomMuted, isPeeked }: TopicProps) => {
  const isServiceTopic = SERVICE_TOPIC_IDS.includes(topicId)
  // Service topics pass no id here: their name comes from `SERVICE_TOPIC_NAMES` and their muted
  // state from the room.
  const topic = useGetTopic({ id: isServiceTopic ? undefined : topicId }, hasNewDetails).data
  const { data: unreadCounter } = useGetUnreadMessagesCounter({
    roomId: isServiceTopic ? undefined : roomId,
    topicId,
  })
  const [position, setPosition] = useState<TabPlace>()
  const menu = useMenuPopup()
  const { open } = menu
  const onPressItem = useCallback(
    ({ id }: { id: string }, event: GestureResponderEvent) => {
      // A service tab has no menu, so it sets the route even when it is active. Clearing
      // `messageUuid` keeps a message of the previous topic from staying in the route. In a
      // preview, a press on an active ordinary tab does nothing.
      if (isServiceTopic || !isActive) Navigation.setParams({ topicId: id, messageUuid: undefined })
      else if (!isPeeked) open(event)
    },
    [isServiceTopic, isActive, isPeeked, open],
  )
  return (
    <>
      <TopicsList.HorizontalListItem
        id={topicId}
        name={SERVICE_TOPIC_NAMES[topicId]?.() ?? getTopicDisplayName(topic?.name)}
        muted={isServiceTopic ? isRoomMuted : Boolean(topic?.muted)}
        roomMuted={isRoomMuted}
        isLocked={topic?.isLocked}
        unreadCounter={unreadCounter}
        disableActions={isPeeked}
        onPressItem={onPressItem}
        measureTopicView={setPosition}
        isActive={isActive}
        isServiceTopic={isServiceTopic}
      />
      {isActive && !isServiceTopic && <TopicMenu menuProps={menu} topicPosition={position} />}
    </>
  )
})

type TopicProps = {
  roomId: string
  topicId: string
  isActive: boolean
  isRoomMuted: boolean
  /** The viewer previews the room without being a member. */
  isPeeked: boolean
}
