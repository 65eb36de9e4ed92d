import type { Ref } from "react"
import type { MessagePaymentEvent } from "@/chat-views"
import type { Message, Product, Room, Topic, User } from "@/data/protocol"
import type { IconProps, TypeTipMessage } from "@/ui"

/**
 * What the screen around the list can do with it. Both count from the newest message, as
 * `messages` does.
 */
export type MessagesHandle = {
  /** Brings a message to the middle of the list; 0 is the newest. */
  scrollToIndex: (place: { index: number; animated?: boolean }) => void
  /** Offset 0 is the end of the list, where the newest message stands. */
  scrollToOffset: (place: { offset: number; animated?: boolean }) => void
}

/** The topics that stand for a whole room have nothing but an id. */
export type ListTopic = Pick<Topic, "id"> & Partial<Pick<Topic, "isLocked" | "pinnedMessage">>

/** The screen mounts a new list, by its key, for each room and topic. */
export type MessagesProps = {
  room: Room
  topic: ListTopic
  viewer: Pick<User, "id">
  /** The history of the topic, newest first. */
  messages: readonly Message[]
  /** The service is still being asked: some of them may be missing. */
  isLoading?: boolean

  /** Its menu is open, or the choice of reactions where `isEmojiVisible`. */
  pressedMessage?: Message
  isEmojiVisible?: boolean
  /** Id of the message that is being edited or answered. */
  activeMessageId?: string
  isMultiSelectEnabled: boolean
  /** By the messages' ids. */
  multiSelectedMessageIds: Readonly<Record<string, boolean>>

  canWriteMessage: boolean
  /** The viewer is an admin or an assistant of the room. */
  canManageMessage: boolean
  /** Messages can be answered, reacted to and so on. */
  isActionsAvailable: boolean
  /** Id of the room's creator where the viewer is an assistant. */
  assistantFor?: string

  /** The list shows the comments on a message. */
  isCommentsMode?: boolean
  isCommentsAvailable: boolean
  /** Of the messages that have comments. */
  messagesUuidsWithComments: readonly string[]

  /** Uuid of the message to show and mark. */
  messageUuidToScrollTo?: string
  /** The messages that contain it are shown in place of the history. */
  searchValue?: string
  /** What the message at `messageUuidToScrollTo` was found by. */
  fullSearchValue?: string

  /** With a reaction, adds it or takes it back; without one, it is to be chosen. */
  onReactionPress: (event: { message: Message; reaction?: string }) => void
  onReply: (event: { message: Message }) => void
  onEditMessage: (event: { message: Message }) => void
  onPressResend: (message: Message, product?: Product) => void
  onPressPayment: (event: MessagePaymentEvent) => void
  onPressBuyProduct: (message: Message) => void
  onPressRedEnvelope: (message: Message) => void
  onShowTipMessage: (tip: TipOfList) => void
  onShowMultiSelect: () => void
  onMultiSelectItemPress: (messageId: string) => void
  /** Without a message, the menu closes. */
  onChangePressedMessage: (event?: { message: Message }) => void
  onGetMessageDeepLink: (event: { message: Message }) => void
  onToggleComment: (message: Message) => void

  ref?: Ref<MessagesHandle>
}

export type ActionsMultiSelectProps = {
  room: Pick<Room, "id">
  isVisible: boolean
  isCreatorOrAdmin: boolean
  isLockedTopic?: boolean
  /** In the order in which they were selected. */
  selectedMessageIds: readonly string[]
  /** Lies over the composer, and takes no place of its own. */
  isAbsolutePosition?: boolean
  onShowTipMessage: (tip: TipOfList) => void
  onHideMultiSelect: () => void
}

/** The banner of the screen. */
export type TipOfList = { message: string; type?: TypeTipMessage; iconName?: IconProps["name"] }
