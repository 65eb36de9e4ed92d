import { memo, useCallback, useMemo } from "react"
import {
  useGetDraftMessage,
  useGetLastUserMessage,
  useGetRoom,
  useGetTopic,
  useGetUnreadMessagesCounter,
  useGetUser,
  useLatest,
  useMuteRoom,
} from "@/data/hooks"
import type { Message, Room, Topic } from "@/data/protocol"
import { failureAlert, getTopicDisplayName, RoomType, shouldUpdateObject } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { RoomsList } from "@/ui/rows"
import { askForNotifications } from "./askForNotifications"
import { chooseShownMessage } from "./chooseShownMessage"

/** A room with its draft or its latest message. */
export const RoomsListItem = memo(({ roomId }: { roomId: string }) => {
  const room = useGetRoom({ id: roomId }, hasOtherLook).data
  const draft = useGetDraftMessage({ roomId })
  const lastUserMessage = useGetLastUserMessage({ roomId }, hasOtherContent).data
  const unreadCounter = useGetUnreadMessagesCounter({ roomId }).data
  const shown = chooseShownMessage({ draft, lastMessage: room?.lastMessage, lastUserMessage })
  const topic = useGetTopic({ id: shown?.topicId }, isRenamed).data
  const creator = useGetUser({ id: shown?.creatorId }).data
  const content = useMemo(() => shown?.content, [shown])

  const { onPressItem, onPressAction } = useHandlers(roomId, shown?.topicId)
  if (!room?.name) return null
  return (
    <RoomsList.VerticalListItem
      id={roomId}
      name={room.name}
      image={room.image}
      type={room.type}
      isOfficial={room.isOfficial}
      muted={room.muted}
      unreadCounter={unreadCounter}
      messageContent={content}
      messageType={shown?.type}
      messageState={shown?.state}
      messageCreatorName={creator?.visibleAs}
      messageDate={shown?.created.toISOString()}
      messageTopicName={getTopicDisplayName(topic?.name)}
      isSupportGroup={room.type === RoomType.SUPPORT}
      isSwipeableRow={room.type !== RoomType.NOTIFICATION_CHANNEL}
      onPressItem={onPressItem}
      onPressAction={onPressAction}
    />
  )
})

const hasOtherLook = shouldUpdateObject<Room>(["image", "name", "muted", "lastMessage", "type"])
const hasOtherContent = shouldUpdateObject<Message>(["_content"])
const isRenamed = shouldUpdateObject<Topic>(["name"])

const useHandlers = (roomId: string, topicId: string | null | undefined) => {
  const shownTopic = useLatest(topicId)
  const muteRoom = useMuteRoom()
  const onPressItem = useCallback(() => {
    // The user is opening a chat, so it's clear what the notifications are for.
    askForNotifications()
    Navigation.navigate("RoomChat", { roomId, topicId: shownTopic.current ?? undefined })
  }, [roomId, shownTopic])
  const onPressAction = useCallback(
    ({ action }: { action: { key: string } }) => {
      if (action.key === RoomsList.swipeableAction.INFO) Navigation.navigate("RoomInfo", { roomId })
      else muteRoom({ id: roomId }).catch(failureAlert)
    },
    [roomId, muteRoom],
  )
  return { onPressItem, onPressAction }
}
