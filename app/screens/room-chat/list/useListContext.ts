import { useCallback, useMemo, useState } from "react"
import { useLatest } from "@/data/hooks"
import { MessageType, PaymentRule, RoomSize, RoomType, SERVICE_TOPIC_IDS } from "@/foundation"
import type { Player } from "./MessageContainer"
import type { ListContext } from "./MessageRow"
import type { History } from "./section"
import type { MessagesProps } from "./types"
import { useRowEvents } from "./useRowEvents"
import { useTooltip } from "./useTooltip"

/** What the rows need to know of the room, the viewer and the state of the list. */
export const useListContext = (
  props: MessagesProps,
  history: History,
  { selectedId, showMessage }: { selectedId?: string; showMessage: (uuid: string) => void },
): Omit<ListContext, "chooseSeparator"> => {
  const { room, topic, viewer, isActionsAvailable, canManageMessage } = props
  const events = useRowEvents(props, showMessage)
  const audio = useAutoplay(history)
  const commentedUuids = useMemo(
    () => new Set(props.messagesUuidsWithComments),
    [props.messagesUuidsWithComments],
  )
  const isChannel = room.type === RoomType.CHANNEL
  const canSeeDetails =
    isActionsAvailable && (canManageMessage || (!isChannel && room.size === RoomSize.SMALL))
  return {
    selectedId,
    commentedUuids,
    activeId: props.activeMessageId,
    pressedId: props.pressedMessage?.id,
    tooltip: useTooltip(props),
    multiSelectedIds: props.multiSelectedMessageIds,
    hasPaidLikes: room.paidLikesOn,
    searchValue: props.searchValue ?? "",
    fullSearchValue: props.fullSearchValue ?? "",
    row: {
      ...audio,
      isChannel,
      activeTopicId: topic.id,
      allowedToAddReactions: isActionsAvailable,
      assistantFor: props.assistantFor,
      canWriteMessage: props.canWriteMessage,
      isCommentsAvailable: props.isCommentsAvailable,
      isCommentsMode: props.isCommentsMode ?? false,
      isCreatorOrAdmin: canManageMessage,
      isFeedMode: false,
      isMultiSelectEnabled: props.isMultiSelectEnabled,
      isPaidRoom: room.paymentRule !== PaymentRule.FREE,
      isServiceTopic: SERVICE_TOPIC_IDS.includes(topic.id),
      isSubscriber: room.subscribers.includes(viewer.id),
      roomName: "",
      roomPaymentRule: room.paymentRule,
      roomType: room.type,
      viewerId: viewer.id,

      ...events.always,
      ...(!room.isPeeked && events.payments),
      ...(isActionsAvailable && events.actions),
      ...(canSeeDetails && events.details),
    },
  }
}

/** When a voice message has ended, the next message is played if it is one too. */
const useAutoplay = (history: History) => {
  const [players] = useState(() => new Map<string, Player>())
  const latest = useLatest(history)
  const onFinishAudio = useCallback(
    (messageId: string) => {
      const ended = latest.current.findIndex(({ id }) => id === messageId)
      const next = latest.current[ended - 1]
      if (next?.type === MessageType.VOICE) players.get(next.id)?.current?.onPlayPause()
    },
    [latest, players],
  )
  return { players, onFinishAudio }
}
