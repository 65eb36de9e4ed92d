import { memo, useCallback, useState } from "react"
import type { GestureResponderEvent } from "react-native"
import {
  useApi,
  useDeleteTopic,
  useGetTopic,
  useGetUnreadMessagesCounter,
  useMenuPopup,
  useMuteTopic,
  useUnfollowTopic,
} from "@/data/hooks"
import type { Room, Topic as StoredTopic } from "@/data/protocol"
import {
  common,
  DEFAULT_TOPIC_ID,
  deleteTopicAlert,
  errorAlert,
  failureMessage,
  GENERAL_TOPIC_NAME,
  getTopicDisplayName,
  RoomType,
  SERVICE_TOPIC_IDS,
  SHOP_TOPIC_ID,
  shouldUpdateObject,
  TopicName,
} from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { TopicsList } from "@/ui"
import { ActionType } from "./actions"
import type { TabPlace } from "./placeMenu"
import { TopicMenu } from "./TopicMenu"

/** A tab of the strip. A press shows the topic, or its menu where it is shown already. */
export const Topic = memo(({ room, viewerId, topicId, isActive }: TopicProps) => {
  const isServiceTopic = SERVICE_TOPIC_IDS.includes(topicId)
  const topic = useGetTopic({ id: isServiceTopic ? undefined : topicId }, hasOtherLook).data
  const { data: unreadCounter } = useGetUnreadMessagesCounter({
    roomId: isServiceTopic ? undefined : room.id,
    topicId,
  })
  const [position, setPosition] = useState<TabPlace>()
  const menu = useMenuPopup()
  const onAction = useTopicActions({ ...room, topicId, isLocked: Boolean(topic?.isLocked) })

  const { open } = menu
  const { isPeeked } = room
  const onPressItem = useCallback(
    ({ id }: { id: string }, event: GestureResponderEvent) => {
      if (isServiceTopic || !isActive) Navigation.setParams({ topicId: id, messageUuid: undefined })
      else if (!isPeeked) open(event)
    },
    [isServiceTopic, isActive, isPeeked, open],
  )
  const isMuted = isServiceTopic ? room.muted : Boolean(topic?.muted)
  return (
    <>
      <TopicsList.HorizontalListItem
        id={topicId}
        name={SERVICE_NAMES[topicId]?.() ?? getTopicDisplayName(topic?.name)}
        muted={isMuted}
        roomMuted={room.muted}
        isLocked={topic?.isLocked}
        unreadCounter={unreadCounter}
        disableActions={isPeeked}
        onPressItem={onPressItem}
        measureTopicView={setPosition}
        {...{ isActive, isServiceTopic }}
      />
      {isActive && !isServiceTopic && (
        <TopicMenu
          isMuted={isMuted}
          isLocked={Boolean(topic?.isLocked)}
          isGroupRoom={room.type === RoomType.GROUP}
          isGeneralTopic={GENERAL_NAMES.includes(topic?.name ?? "")}
          isAdmin={room.isAdmin}
          isCreatorOrAdmin={
            room.isAdmin ||
            (room.type !== RoomType.NOTIFICATION_CHANNEL && topic?.creatorId === viewerId)
          }
          menuProps={menu}
          topicPosition={position}
          onAction={onAction}
        />
      )}
    </>
  )
})

/** Keeps its identity as long as it says the same. */
export type RoomOfTopic = Pick<Room, "id" | "type" | "muted" | "isPeeked"> & {
  /** The viewer is one of its admins. */
  isAdmin: boolean
}

type TopicProps = { room: RoomOfTopic; viewerId: string; topicId: string; isActive: boolean }

const hasOtherLook = shouldUpdateObject<StoredTopic>(["name", "muted", "state", "isLocked"])
const GENERAL_NAMES: readonly string[] = [GENERAL_TOPIC_NAME, TopicName.GENERAL]
const SERVICE_NAMES: Partial<Record<string, () => string>> = {
  [DEFAULT_TOPIC_ID]: common.generalTopicName,
  [SHOP_TOPIC_ID]: common.shopTopicName,
}

const useTopicActions = (topic: {
  id: string
  topicId: string
  isAdmin: boolean
  isLocked: boolean
}) => {
  const { id: roomId, topicId: id, isAdmin, isLocked } = topic
  const unfollowTopic = useUnfollowTopic()
  const toggleMute = useMuteTopic()
  const lockTopic = useApi("lockTopic")
  const deleteTopic = useDeleteTopic()
  const run = {
    [ActionType.Unfollow]: async () => {
      await unfollowTopic({ id })
      const route = await Navigation.getCurrentRoute()
      // The chat opens another topic, unless the viewer has chosen one meanwhile.
      if (route?.params?.topicId === id) await Navigation.navigate("RoomChat", { roomId })
    },
    [ActionType.Mute]: () => toggleMute({ id }),
    [ActionType.Lock]: () => lockTopic({ roomId, topicId: id, isLock: !isLocked }),
    [ActionType.Delete]: () => deleteTopicAlert({ id, roomId, isAdmin, deleteTopic }),
  }
  return async ({ type }: { type: ActionType }) => {
    try {
      await run[type]()
    } catch (failure) {
      errorAlert({ body: failureMessage(failure) })
    }
  }
}
