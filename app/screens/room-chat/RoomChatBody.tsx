import { type RefObject, useCallback, useMemo, useRef, useState } from "react"
import { View } from "react-native"
import { hasNewDetails, useApi, useGetRoom, useGetViewer } from "@/data/hooks"
import { errors, type InactiveTopicType, PaymentType } from "@/foundation"
import { AfterPaint } from "@/platform/animations"
import { dismissKeyboard } from "@/platform/keyboard"
import { useEscape, useFocusEffect, useNavigation } from "@/platform/navigation"
import { BuyingProduct } from "@/screens/buying"
import { Payment } from "@/screens/payment"
import { ListStatus, Loader } from "@/ui"
import {
  useCloseFirst,
  useDebouncedCallback,
  useLatest,
  useMessagesMultiSelect,
  useUpdateEffect,
} from "@/ui/hooks"
import { useActiveMessage } from "./actions/useActiveMessage"
import { useInvitations } from "./actions/useInvitations"
import { usePayment } from "./actions/usePayment"
import { ChatProvider, useChat } from "./ChatProvider"
import { ClosedRoom } from "./ClosedRoom"
import { BottomBar, type ComposerHandle, type Composition, useComposition } from "./composer"
import { Footer } from "./Footer"
import { ActionsMultiSelect, Messages, type MessagesHandle } from "./list"
import { SearchField } from "./SearchField"
import { TopBar } from "./top"
import { useHistory } from "./useHistory"
import { useCommentedMessages, useTopic } from "./useTopic"
import { useTopicBanner } from "./useTopicBanner"

/** Loads the room and the topic, and shows the chat once they are there. */
export const RoomChatBody = (props: RoomChatBodyProps) => {
  const { roomId, topicId, inactiveMode, commentId, isSearching } = props
  const room = useGetRoom({ id: roomId, force: true }, hasNewDetails)
  const topic = useTopic(topicId, { mayBeGone: inactiveMode !== undefined })
  const { data: viewer } = useGetViewer()
  if (!viewer) return null
  if (!room.data) return room.loading ? <Loader /> : <ClosedRoom />
  return (
    <ChatProvider
      room={room.data}
      topic={topic}
      viewer={viewer}
      inactiveMode={inactiveMode}
      isCommentsMode={Boolean(commentId)}
      isSearching={isSearching}
    >
      <ChatContent {...props} />
    </ChatProvider>
  )
}

type RoomChatBodyProps = {
  roomId: string
  topicId: string
  /** If set, the chat shows the comments on this message. */
  commentId?: string
  /** The message to scroll to. */
  messageUuid?: string
  isSearching?: boolean
  /** The text that was searched for. It is highlighted in that message. */
  fullSearchValue?: string
  /** Set if the topic was deleted, or the viewer doesn't follow it. */
  inactiveMode?: InactiveTopicType
  /**
   * The comments were opened from a notification, so there is no chat below them to go back to.
   */
  backToTopic?: boolean
  /** Ids and phone numbers of the people to invite to the room. */
  users?: readonly string[]
  /** The phone numbers of invited people who have no account. They get a text message. */
  recipients?: readonly string[]
  /** Set once the viewer leaves, so that the screen doesn't bring the room back. */
  isLeavingRoom: RefObject<boolean>
}

const ChatContent = (props: RoomChatBodyProps) => {
  const { isLeavingRoom, backToTopic, users, recipients } = props
  const chat = useChat()
  const { topic, isSearching } = chat
  const composer = useRef<ComposerHandle>(null)
  const list = useRef<MessagesHandle>(null)
  const [searchValue, setSearchValue] = useState("")

  const { messages, isLoading, isOpening, isUnknown, reload } = useHistory()
  const commentedUuids = useCommentedMessages()
  const [tipMessage, onShowTipMessage] = useTopicBanner(topic)
  const hasComposer = chat.rights.footer === "composer"
  const composition = useComposition(
    { roomId: chat.room.id, threadId: chat.isCommentsMode ? topic.id : undefined },
    hasComposer ? topic.id : undefined,
  )
  const actions = useActiveMessage(composition, composer)
  const selection = useSelection(composition)
  const payment = usePayment()
  const { contactDirectChat, inviteContact } = useInvitations({
    users,
    recipients,
    showBanner: onShowTipMessage,
  })

  useShownChat()
  useTopicChange(topic.id, () => {
    actions.closeMenu()
    selection.onHide()
  })
  // During a search or a selection, Escape only ends that. This listener has to come first, because
  // the selection is over for the later ones.
  const canCancel = hasComposer && !selection.isMultiSelectEnabled
  useEscape(() => {
    if (canCancel) composition.cancel()
  })
  useCloseFirst(selection.isMultiSelectEnabled, selection.onHide)
  const { closeMenu } = actions
  useFocusEffect(useCallback(() => closeMenu, [closeMenu]))

  const showNewest = useDebouncedCallback(() => list.current?.showNewest(), 300)
  const latestInviteContact = useLatest(inviteContact)
  const onSend = useCallback(() => {
    showNewest()
    latestInviteContact.current()
  }, [showNewest, latestInviteContact])

  const navigation = useNavigation()
  const onOpenTopic = useCallback(
    (topicId: string) => navigation?.setParams({ topicId, messageUuid: undefined }),
    [navigation],
  )

  const selectedMessageIds = Object.keys(selection.selectedItems).filter(
    (id) => selection.selectedItems[id],
  )
  return (
    <>
      <TopBar
        backToTopic={backToTopic}
        counterMultiSelect={selectedMessageIds.length}
        isLeavingRoom={isLeavingRoom}
        messagesUuidsWithComments={commentedUuids}
        onHideMultiSelect={selection.onHide}
        openPaymentDonate={payment.open}
        tipMessage={tipMessage}
      />
      <AfterPaint showsBelow>
        {isSearching && <SearchField onSearch={setSearchValue} />}
        <View style={MIDDLE}>
          {isUnknown && !isOpening && (
            <View style={BELOW_BANNER}>
              <ListStatus
                error={errors.somethingWentWrong()}
                hasRows={messages.length > 0}
                onReload={reload}
              />
            </View>
          )}
          {messages.length || !(isOpening || isUnknown) ? (
            <Messages
              key={topic.id}
              ref={list}
              actions={actions}
              fullSearchValue={props.fullSearchValue}
              isLoading={isLoading}
              messages={messages}
              messageUuidToScrollTo={props.messageUuid}
              onShowTipMessage={onShowTipMessage}
              payment={payment}
              searchValue={isSearching ? searchValue : ""}
              selection={selection}
            />
          ) : (
            isOpening && <Loader />
          )}
          {isOpening && !chat.room.synced && messages.length > 0 && (
            // The device may only know the last message, which would look like the only one.
            <Loader size="small" containerStyles={ABOVE_MESSAGES} />
          )}
        </View>
        <Footer isLeavingRoom={isLeavingRoom} />
        <View style={BOTTOM}>
          {hasComposer && (
            <View inert={selection.isMultiSelectEnabled}>
              <BottomBar
                ref={composer}
                canExpand
                composition={composition}
                contactDirectChat={contactDirectChat}
                onOpenTopic={onOpenTopic}
                onSend={onSend}
              />
            </View>
          )}
          {selection.isMultiSelectEnabled && (
            <ActionsMultiSelect
              isAbsolutePosition={hasComposer}
              onDeselect={selection.deselect}
              onHideMultiSelect={selection.onHide}
              onShowTipMessage={onShowTipMessage}
              selectedMessageIds={selectedMessageIds}
            />
          )}
        </View>
        <BuyingProduct
          roomId={chat.room.id}
          message={payment.productMessage}
          onHide={payment.stopBuying}
          onOpenPayment={payment.open}
        />
        <Payment
          {...payment.request}
          paymentType={payment.request?.type ?? PaymentType.Donate}
          roomId={chat.room.id}
          isVisible={Boolean(payment.request)}
          onHide={payment.close}
        />
      </AfterPaint>
    </>
  )
}

/** Tells the data services which chat the viewer sees, because its messages need no notification. */
const useShownChat = (): void => {
  const { room, topic, isCommentsMode } = useChat()
  const [roomId, topicId] = [room.id, topic.id]
  const setShownChat = useApi("setShownChat")
  useFocusEffect(
    useCallback(
      () => setShownChat({ roomId, topicId, isCommentsMode }),
      [setShownChat, roomId, topicId, isCommentsMode],
    ),
  )
}

/** Starting a selection cancels the reply, because the selection bar covers the composer. */
const useSelection = (composition: Composition) => {
  const selection = useMessagesMultiSelect()
  const { onShow } = selection
  const show = useCallback(() => {
    dismissKeyboard()
    composition.change({ quoted: undefined })
    onShow()
  }, [composition, onShow])
  return useMemo(() => ({ ...selection, onShow: show }), [selection, show])
}

const MIDDLE = { flex: 1 }
/** Without a network, a banner covers the top of the messages. */
const BELOW_BANNER = { paddingTop: 32 }
const ABOVE_MESSAGES = {
  position: "absolute",
  top: 48,
  width: "100%",
  pointerEvents: "none",
} as const

/** The user can expand the composer over everything above it. */
const BOTTOM = { zIndex: 1 }

const useTopicChange = (topicId: string, leave: () => void): void => {
  const latest = useLatest(leave)
  useUpdateEffect(() => latest.current(), [topicId])
}
