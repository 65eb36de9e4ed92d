/*
 * Merges the chat, its permissions and the props of the list into the context from which the rows
 * are drawn. What applies to the whole list goes into `row`, together with the event handlers that
 * the viewer's rights allow; the pressed, selected and searched messages stay beside it. The audio
 * part watches the clip that is playing and, when it ends, looks in the history for the voice
 * message to play after it.
 */
import { useCallback, useEffect, useState } from "react"
import { type Player, useStartClip } from "@/chat-views"
import { useAudioPlayerDispatch, useAudioPlayerState, useGetMessage } from "@/data/hooks"
import { canSeeReaders, getRoles, isInTeam } from "@/data/permissions"
import { MessageState, MessageType, PaymentRule, RoomType, SERVICE_TOPIC_IDS } from "@/foundation"
import { useLatest, useUnchanged } from "@/ui/hooks"
import { useChat } from "../ChatProvider"
import type { ListContext } from "./MessageRow"
import type { History } from "./section"
import type { MessagesProps } from "./types"
import { useRowEvents } from "./useRowEvents"
import { useTooltip } from "./useTooltip"

/**
 * Collects what the rows need as plain values, so that a change redraws only the rows it concerns.
 */
export const useListContext = (
  props: MessagesProps,
  history: History,
  { selectedId, showMessage }: { selectedId?: string; showMessage: (uuid: string) => void },
): Omit<ListContext, "chooseSeparator"> => {
  const chat = useChat()
  const { room, topic, viewer, rights } = chat
  const { isActionsAvailable } = rights
  const { activeId, pressedMessage } = props.actions
  const events = useRowEvents(props, showMessage)
  const audio = useAutoplay(history)
  // Spreading `false` adds nothing, so a viewer without actions gets only the handlers in
  // `events.always`. The handlers in `events.details` need both `isActionsAvailable` and
  // `canSeeReaders`.
  const row = useUnchanged({
    ...audio,
    isChannel: room.type === RoomType.CHANNEL,
    activeTopicId: topic.id,
    allowedToAddReactions: isActionsAvailable,
    assistantFor: getRoles(chat).includes("assistant") ? room.creatorId : undefined,
    canWriteMessage: rights.canWrite,
    isCommentsAvailable: room.commentsOn,
    isCommentsMode: chat.isCommentsMode,
    isCreatorOrAdmin: isInTeam(chat),
    isFeedMode: false,
    isMultiSelectEnabled: props.selection.isMultiSelectEnabled,
    isPaidRoom: room.paymentRule !== PaymentRule.FREE,
    isServiceTopic: SERVICE_TOPIC_IDS.includes(topic.id),
    isSubscriber: room.subscribers.includes(viewer.id),
    roomName: "",
    roomPaymentRule: room.paymentRule,
    roomType: room.type,
    viewerId: viewer.id,

    ...events.always,
    ...(isActionsAvailable && events.actions),
    ...(isActionsAvailable && canSeeReaders(chat) && events.details),
  })
  return {
    selectedId,
    activeId,
    pressedId: pressedMessage?.id,
    tooltip: useTooltip(props),
    multiSelectedIds: props.selection.selectedItems,
    hasPaidLikes: room.paidLikesOn,
    searchValue: props.searchValue ?? "",
    fullSearchValue: props.fullSearchValue ?? "",
    row,
  }
}

/**
 * Plays consecutive voice messages one after the other. Stops if the message that is playing gets
 * deleted.
 */
const useAutoplay = (history: History) => {
  const { clip } = useAudioPlayerState()
  const setPlaying = useAudioPlayerDispatch()
  // Other screens can cover the chat while it plays.
  const { data: playing } = useGetMessage({ id: clip?.key }, undefined, false)
  // Without a clip this is falsy, and the effect below leaves the player alone.
  const isDeleted = clip && (!playing || playing.state === MessageState.REMOVED)
  useEffect(() => {
    if (isDeleted) setPlaying({ id: -1 })
  }, [isDeleted, setPlaying])

  // Keyed by message id. The map is created once and changed in place, so adding a player causes
  // no redraw.
  const [players] = useState(() => new Map<string, Player>())
  const latest = useLatest(history)
  const start = useStartClip()
  // Reads the history through `latest`, because messages may arrive while a clip plays. A clip
  // started here calls this function again when it ends, which continues the chain.
  const onFinishAudio = useCallback(
    (messageId: string) => {
      const ended = latest.current.findIndex(({ id }) => id === messageId)
      // The history begins with the newest message, so the next one to play has the smaller index:
      // after index 4 comes 3. After the newest message (0 - 1) or an unknown id (-1 - 1) the
      // index is negative, `next` is undefined and playback ends.
      const next = latest.current[ended - 1]
      if (next?.type !== MessageType.VOICE) return
      const player = players.get(next.id)?.current
      const address = next.content?.url
      if (player) player.onPlayPause()
      // The row isn't mounted because it is far from the screen, so it has no player.
      else if (address) start({ key: next.id, address, onFinish: () => onFinishAudio(next.id) })
    },
    [latest, players, start],
  )
  return { players, onFinishAudio }
}
