import { useCallback, useEffect, useMemo, useState } from "react"
import { type Player, useStartClip } from "@/chat-views"
import { useAudioPlayerDispatch, useAudioPlayerState, useGetMessage, useLatest } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import {
  MessageState,
  MessageType,
  PaymentRule,
  RoomSize,
  RoomType,
  SERVICE_TOPIC_IDS,
  shouldUpdateObject,
} from "@/foundation"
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

/**
 * When a voice message has ended, the next message is played if it is one too. Nothing is heard of a
 * message once it is deleted.
 */
const useAutoplay = (history: History) => {
  const { clip } = useAudioPlayerState()
  const setPlaying = useAudioPlayerDispatch()
  const { data: playing } = useGetMessage({ id: clip?.key }, hasNewState)
  const isDeleted = clip && (!playing || playing.state === MessageState.REMOVED)
  useEffect(() => {
    if (isDeleted) setPlaying({ id: -1 })
  }, [isDeleted, setPlaying])

  const [players] = useState(() => new Map<string, Player>())
  const latest = useLatest(history)
  const start = useStartClip()
  const onFinishAudio = useCallback(
    (messageId: string) => {
      const ended = latest.current.findIndex(({ id }) => id === messageId)
      const next = latest.current[ended - 1]
      if (next?.type !== MessageType.VOICE) return
      const player = players.get(next.id)?.current
      const address = next.content?.url
      if (player) player.onPlayPause()
      // Its row is far from the screen.
      else if (address) start({ key: next.id, address, onFinish: () => onFinishAudio(next.id) })
    },
    [latest, players, start],
  )
  return { players, onFinishAudio }
}

const hasNewState = shouldUpdateObject<Message>(["state"])
