/*
 * Gathers what a room's row shows from the local store and connects the row's gestures to
 * navigation and muting. describeRoom does all the reading through the read function that useLive
 * gives it, and chooseShownMessage picks the message from the candidates. The topic of that
 * message then goes to the press handler, so the chat opens at what the row shows.
 */
import { memo, useCallback, useMemo } from "react"
import { type Read, useLive, useMuteRoom } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import { failureAlert, getTopicDisplayName, RoomType, topicState } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { RoomsList } from "@/ui"
import { useLatest } from "@/ui/hooks"
import { askForNotifications } from "./askForNotifications"
import { chooseShownMessage } from "./chooseShownMessage"

/** A room with its draft or its latest message. */
export const RoomsListItem = memo(({ roomId }: { roomId: string }) => {
  const room = useLive(describeRoom, roomId)
  const message = room?.message
  // The row gets the same content object between renders until another message object takes its
  // place.
  const content = useMemo(() => message?.content, [message])
  const { onPressItem, onPressAction } = useHandlers(roomId, message?.topicId)
  if (!room) return null
  // The message itself is taken out, because the row gets its parts as separate props.
  const { message: _, ...row } = room
  return (
    <RoomsList.VerticalListItem
      {...row}
      id={roomId}
      messageContent={content}
      onPressItem={onPressItem}
      onPressAction={onPressAction}
    />
  )
})

const describeRoom = (read: Read, id: string) => {
  const room = read("getRoom", { id })
  // A room without a name counts as absent, and the row renders nothing.
  if (!room?.name) return undefined
  // True if the topic is deleted or the viewer has unfollowed it. A topic that isn't in the store
  // doesn't count as gone, so its messages can still be shown.
  const isTopicGone = ({ topicId }: Pick<Message, "topicId">) => {
    const topic = read("getTopic", { id: topicId })
    return topic?.state === topicState.DELETED || topic?.unfollowed
  }
  const { lastMessage } = room
  // A draft of a comment or an edit is tied to its topic and is passed over once that topic is
  // gone, while a draft of a new post still counts. The room's last message is dropped in the same
  // case, which leaves the last user message to be shown.
  const message = chooseShownMessage({
    draft: read("getAllDraftMessages", undefined)?.find(
      // Other texts go along to the remaining topics.
      (draft) =>
        draft.roomId === id && !((draft.isComment || draft.editedId) && isTopicGone(draft)),
    ),
    lastMessage: lastMessage && isTopicGone(lastMessage) ? undefined : lastMessage,
    lastUserMessage: read("getLastUserMessages", { roomId: id })?.[0],
  })
  return {
    name: room.name,
    image: room.image,
    type: room.type,
    isOfficial: room.isOfficial,
    muted: room.muted,
    isSupportGroup: room.type === RoomType.SUPPORT,
    isSwipeableRow: room.type !== RoomType.NOTIFICATION_CHANNEL,
    unreadCounter: read("getUnreadMessages", { roomId: id })?.length,
    message,
    messageType: message?.type,
    messageState: message?.state,
    messageDate: message?.created.toISOString(),
    messageCreatorName: read("getUser", { id: message?.creatorId })?.visibleAs,
    messageTopicName: getTopicDisplayName(
      read("getTopic", { id: message?.topicId ?? undefined })?.name,
    ),
  }
}

const useHandlers = (roomId: string, topicId: string | null | undefined) => {
  // Read at the time of the press. A new message with another topic therefore changes where the
  // press leads, but not the identity of onPressItem.
  const shownTopic = useLatest(topicId)
  const muteRoom = useMuteRoom()
  const onPressItem = useCallback(() => {
    // The user is opening a chat, so it's clear what the notifications are for.
    askForNotifications()
    Navigation.navigate("RoomChat", { roomId, topicId: shownTopic.current ?? undefined })
  }, [roomId, shownTopic])
  const onPressAction = useCallback(
    ({ action }: { action: { key: string } }) => {
      // Each action other than INFO ends up muting, so a new swipe action needs its own branch
      // here.
      if (action.key === RoomsList.swipeableAction.INFO) Navigation.navigate("RoomInfo", { roomId })
      else muteRoom({ id: roomId }).catch(failureAlert)
    },
    [roomId, muteRoom],
  )
  return { onPressItem, onPressAction }
}
