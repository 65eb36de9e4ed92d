import { type RefObject, useCallback, useRef, useState } from "react"
import { View } from "react-native"
import {
  useCloseFirst,
  useDebouncedCallback,
  useFocusEffect,
  useGetRoom,
  useGetViewer,
  useLatest,
  useMessagesMultiSelect,
  useUpdateEffect,
} from "@/data/hooks"
import type { Room, User } from "@/data/protocol"
import { type InactiveTopicType, noop, RoomType, shouldUpdateObject } from "@/foundation"
import { useEscape } from "@/platform/navigation"
import { Loader } from "@/ui"
import { useInvitations } from "./actions/useInvitations"
import { useMessageActions } from "./actions/useMessageActions"
import { usePayment } from "./actions/usePayment"
import { ClosedRoom } from "./ClosedRoom"
import { BottomBar, type ComposerHandle, isAddTopicRestricted } from "./composer"
import { Footer } from "./Footer"
import { ActionsMultiSelect, Messages, type MessagesHandle } from "./list"
import { PaymentSheet } from "./PaymentSheet"
import { getRoomRights } from "./rights"
import { SearchField } from "./SearchField"
import { TipsButton } from "./TipsButton"
import { TopBar } from "./top"
import { useTipMessage } from "./useTipMessage"
import { useCommentedMessages, useHistory, useTopic } from "./useTopic"

/** A room with all that people do in it. */
export const RoomChatBody = (props: RoomChatBodyProps) => {
  const room = useGetRoom({ id: props.roomId, force: true }, hasNewRoom)
  const { data: viewer } = useGetViewer()
  if (!viewer) return null
  if (room.data) return <Chat {...props} room={room.data} viewer={viewer} />
  return room.loading ? <Loader /> : <ClosedRoom />
}

export type RoomChatBodyProps = {
  roomId: string
  topicId: string
  /** Set where the comments on this message are shown. */
  commentId?: string
  /** The message to scroll to. */
  messageUuid?: string
  isSearching?: boolean
  /** Marked in that message. */
  fullSearchValue?: string
  /** The topic was deleted, or the viewer doesn't follow it. */
  inactiveMode?: InactiveTopicType
  /** The comments were opened from a notification: no chat lies below them. */
  backToTopic?: boolean
  /** People just chosen to join the room: ids and phone numbers. */
  users?: readonly string[]
  /** Phone numbers of those among them who have no account. */
  recipients?: readonly string[]
  /** Set once the viewer leaves, so that the screen doesn't bring the room back. */
  isLeavingRoom: RefObject<boolean>
}

const Chat = (props: RoomChatBodyProps & { room: Room; viewer: User }) => {
  const { room, viewer, topicId, inactiveMode, isLeavingRoom, backToTopic, messageUuid } = props
  const { fullSearchValue, isSearching = false } = props
  const roomId = room.id
  const isCommentsMode = Boolean(props.commentId)
  const composer = useRef<ComposerHandle>(null)
  const list = useRef<MessagesHandle>(null)
  const [searchValue, setSearchValue] = useState("")

  const topic = useTopic(topicId, { mayBeGone: inactiveMode !== undefined })
  const scope = { topicId, isCommentsSync: isCommentsMode }
  const { messages, isLoading, isOpening } = useHistory(room, scope)
  const commentedUuids = useCommentedMessages(room, topic)
  const mode = { inactiveMode, isCommentsMode, isSearching }
  const rights = getRoomRights(room, topic, viewer.id, mode)
  const { isCreatorOrAdmin, assistantFor, footer } = rights

  const [tipMessage, onShowTipMessage] = useTipMessage(topic)
  const selection = useMessagesMultiSelect()
  const actions = useMessageActions({
    ...{ composer, topicId, isCreatorOrAdmin },
    isAddTopicRestricted: isAddTopicRestricted(room, topic, viewer),
  })
  const { editMessage, replyMessage, onReply } = actions
  const payment = usePayment({ roomId, viewerId: viewer.id, isCreatorOrAdmin, assistantFor })
  const { contactDirectChat, inviteContact } = useInvitations({ ...props, topic })

  useTopicChange(topicId, () => {
    actions.leaveTopic()
    selection.onHide()
  })
  useCloseFirst(selection.isMultiSelectEnabled, selection.onHide)
  useEscape(() => {
    if (editMessage) actions.onEditMessage()
    else if (replyMessage) onReply()
  })
  const { closeMenu } = actions
  useFocusEffect(useCallback(() => closeMenu, [closeMenu]))

  const { onShow } = selection
  const onShowMultiSelect = useCallback(() => {
    onReply()
    onShow()
  }, [onReply, onShow])
  const showNewest = useDebouncedCallback(() => list.current?.scrollToOffset({ offset: 0 }), 300)
  const onSend = () => {
    showNewest()
    inviteContact()
  }

  const selectedMessageIds = Object.keys(selection.selectedItems).filter(
    (id) => selection.selectedItems[id],
  )
  const hasComposer = footer === "composer"
  return (
    <>
      <TopBar
        {...{ room, viewer, topic, tipMessage, isSearching, isCommentsMode, backToTopic }}
        {...{ isCreatorOrAdmin, isLeavingRoom }}
        isPeeked={room.isPeeked}
        isChannel={room.type === RoomType.CHANNEL}
        isInactiveMode={Boolean(inactiveMode)}
        isCommentsAvailable={room.commentsOn}
        messagesUuidsWithComments={commentedUuids}
        counterMultiSelect={selectedMessageIds.length}
        onHideMultiSelect={selection.onHide}
        openPaymentDonate={payment.open}
      />
      {isSearching && <SearchField onSearch={setSearchValue} />}
      {isOpening && !messages.length ? (
        <Loader />
      ) : (
        <Messages
          key={topicId}
          ref={list}
          {...{ room, viewer, topic, backToTopic, isCommentsMode, assistantFor, fullSearchValue }}
          {...{ messages, isLoading }}
          messageUuidToScrollTo={messageUuid}
          searchValue={isSearching ? searchValue : ""}
          activeMessageId={(editMessage ?? replyMessage)?.id}
          pressedMessage={actions.pressedMessage}
          isEmojiVisible={actions.isEmojiVisible}
          isMultiSelectEnabled={selection.isMultiSelectEnabled}
          multiSelectedMessageIds={selection.selectedItems}
          canManageMessage={isCreatorOrAdmin}
          canWriteMessage={rights.canWriteMessage}
          isActionsAvailable={rights.isActionsAvailable}
          isCommentsAvailable={room.commentsOn}
          messagesUuidsWithComments={commentedUuids}
          onReactionPress={actions.onToggleEmoji}
          onReply={onReply}
          onEditMessage={actions.onEditMessage}
          onPressResend={actions.onPressResend}
          onPressPayment={payment.open}
          onPressBuyProduct={payment.buy}
          onPressRedEnvelope={noop}
          onShowTipMessage={onShowTipMessage}
          onShowMultiSelect={onShowMultiSelect}
          onMultiSelectItemPress={selection.handleChange}
          onChangePressedMessage={actions.onChangePressedMessage}
          onGetMessageDeepLink={actions.onGetMessageDeepLink}
          onToggleComment={actions.onToggleComment}
        />
      )}
      <Footer kind={footer} {...{ roomId, topic, isLeavingRoom }} />
      <View style={BOTTOM}>
        {hasComposer && (
          <View {...{ inert: selection.isMultiSelectEnabled }}>
            <BottomBar
              ref={composer}
              canExpand
              keepsDraft
              {...{ room, viewer, topic, editMessage, replyMessage, isCreatorOrAdmin }}
              {...{ contactDirectChat, onSend, onReply }}
              onEditMessage={actions.onEditMessage}
            />
          </View>
        )}
        {selection.isMultiSelectEnabled && (
          <ActionsMultiSelect
            {...{ room, isCreatorOrAdmin, selectedMessageIds, onShowTipMessage }}
            isVisible
            isAbsolutePosition={hasComposer}
            isLockedTopic={topic.isLocked}
            onHideMultiSelect={selection.onHide}
          />
        )}
      </View>
      {rights.canDonate && <TipsButton openPayment={payment.open} />}
      <PaymentSheet isVisible={payment.isOpen} onHide={payment.close} />
    </>
  )
}

/** The composer can be drawn up over all that stands above it. */
const BOTTOM = { zIndex: 1 }

const hasNewRoom = shouldUpdateObject<Room>([
  "name",
  "admins",
  "assistants",
  "banned",
  "creatorId",
  "image",
  "isPeeked",
  "isTopicCreationRestricted",
  "hasActiveSubscriptionPlan",
  "link",
  "members",
  "membersCount",
  "muted",
  "opened",
  "commentsOn",
  "isFree",
  "paymentRule",
  "size",
  "topics",
  "type",
  "subscribers",
  "donationsOn",
  "donationMessage",
  "paidLikesOn",
])

const useTopicChange = (topicId: string, leave: () => void): void => {
  const latest = useLatest(leave)
  useUpdateEffect(() => latest.current(), [topicId])
}
