import type { ComponentType, PropsWithChildren, RefObject } from "react"
import type { GestureResponderEvent } from "react-native"
import type {
  AppointmentInvite,
  Message,
  MessageContent,
  Product,
  Reaction,
  RedEnvelope,
} from "@/data/protocol"
import type { MessageState, MessageType, PaymentRule, PaymentType, RoomType } from "@/foundation"
import type { TextPressEvent, TypeTipMessage } from "@/ui"

/** What every row of a list of messages is given; each takes what it needs. */
export type VerticalListItemProps = MessageValues &
  OriginalMessageValues &
  StatisticValues &
  RoomValues &
  DisplayState &
  MessageEvents

type MessageValues = {
  message: Message
  content?: MessageContent
  /** `TEXT` for a message without one. */
  type: MessageType
  state?: MessageState | null
  /** When it was written, as text. */
  date: string
  /** Named by the message, or by the one that it quotes or forwards. */
  product?: Product
  redEnvelope?: RedEnvelope
  reactions: readonly Reaction[]
  /** Empty until the topic is known. */
  topicName: string
  /** Empty until the sender is known. */
  creatorName: string
  creatorAvatar?: string | null
  /** Absent where people are neither verified nor unverified. */
  isVerifiedCreator?: boolean
}

/** The message that this one quotes or forwards. */
type OriginalMessageValues = {
  originalMessage?: Message
  /** A quote is drawn only with it. */
  originalMessageContent?: MessageContent
  originalMessageType?: MessageType
  originalMessageCreatorName?: string
  /** It lies in another topic and is no product: this one forwards it. Otherwise it is quoted. */
  isForward: boolean
}

type StatisticValues = {
  views: number
  /** How many payments the message received. */
  paymentCount: number
  paymentAmount: number
  /** What the viewer paid for the post. */
  donatedAmount?: number | null
  /** The viewer paid for the post, tipped it or gave a paid like. */
  isDonated: boolean
  /** The viewer's share of a red envelope. */
  myAmount: number
  /** The same in thousandths of a bitcoin. */
  myMbtcAmount: number
  commentsCount: number
}

type RoomValues = {
  viewerId: string
  roomType: RoomType
  roomName: string
  roomImage?: string | null
  roomPaymentRule: PaymentRule
  /** Not everybody may enter for free. */
  isPaidRoom: boolean
  /** The message can be given a paid like. */
  isPaidLike: boolean
  /** The viewer subscribes to the room. */
  isSubscriber: boolean
  isCreatorOrAdmin: boolean
  /** Id of the creator whom the viewer assists. */
  assistantFor?: string
  /** The topic that the list shows. */
  activeTopicId: string
  isServiceTopic: boolean
  canWriteMessage: boolean
  allowedToSeeViewsCounter: boolean
  allowedToAddReactions: boolean
  /** The list shows the comments on a message. */
  isCommentsMode: boolean
  /** The list offers comments on its messages. */
  isCommentsAvailable: boolean
}

type DisplayState = {
  /** With the room's picture and the names of room and topic. */
  isFeedMode: boolean
  isMultiSelectEnabled: boolean
  isMultiSelectedMessage: boolean
  /** Highlighted. */
  isSelectedMessage: boolean
  /** Lightly shaded. */
  isActiveMessage: boolean
  searchValue?: string
  tooltip?: MessageTooltip
  /** Through it the list plays the voice note and pauses it. */
  playerRef?: RefObject<{ onPlayPause: () => void } | null>
}

/** Wraps the row, as the menu of a message and the choice of reactions do. */
export type MessageTooltip<Args extends object = object> = {
  component: ComponentType<PropsWithChildren<Args>>
  args: Args
}

/** Without its handler, a press does nothing. */
type MessageEvents = {
  onPressItem?: (event: MessagePressEvent) => void
  onLongPressItem?: (event: MessagePressEvent, press: GestureResponderEvent) => void
  /** The row was swiped, to quote it. */
  onReply?: (event: MessagePressEvent) => void
  onPressAvatar?: (event: { message: Message }) => void
  onPressActionsMenu?: (event: { message: Message }) => void
  onPressViewsCounter?: (event: { message: Message }) => void
  onPressWord?: (event: TextPressEvent) => void
  /** Without a reaction, one is to be chosen. */
  onPressReaction?: (event: { message: Message; reaction?: string }) => void
  /** Asks who reacted. */
  onLongPressReaction?: (event: { message: Message }) => void
  onPressComments?: (event: CommentsPressEvent) => void
  onPressPayment?: (event: MessagePaymentEvent) => void
  onPressBuyProduct?: (message: Message) => void
  onPressRedEnvelope?: (message: Message) => void
  onPressResend?: (message: Message, product?: Product) => void
  /** The voice note has ended. */
  onFinishAudio?: () => void
  onShowTipMessage?: (tip: { message: string; type: TypeTipMessage }) => void
}

export type MessagePressEvent = Pick<
  VerticalListItemProps,
  "isForward" | "message" | "originalMessage"
> & {
  /** The press was on the quote. */
  isReply?: boolean
}

export type CommentsPressEvent = Pick<Message, "id" | "uuid" | "roomId" | "topicId"> & {
  authorId: string
  commentsCount: number
}

export type MessagePaymentEvent = {
  message: Message
  type: PaymentType
  redEnvelopeId?: string
  /** Of an appointment. */
  invite?: AppointmentInvite
}
