import type { ComponentType, PropsWithChildren } from "react"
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
import type { Player } from "./audio"

/** The props of all message rows. Each row uses those that it needs. */
export type VerticalListItemProps = MessageValues &
  OriginalMessageValues &
  StatisticValues &
  RoomValues &
  DisplayState &
  MessageEvents

type MessageValues = {
  message: Message
  content?: MessageContent
  /** `TEXT` if the message has no type. */
  type: MessageType
  state?: MessageState | null
  /** The creation time in ISO 8601. */
  date: string
  /** The product or red envelope of the message, or of the message that it quotes or forwards. */
  product?: Product
  redEnvelope?: RedEnvelope
  reactions: readonly Reaction[]
  /** Empty until the topic has loaded. */
  topicName: string
  /** Empty until the sender has loaded. */
  creatorName: string
  creatorAvatar?: string | null
  /** Without it, the avatar shows no badge. */
  isVerifiedCreator?: boolean | null
}

/** The message that this one quotes or forwards. */
type OriginalMessageValues = {
  originalMessage?: Message
  /** Without it, no quote is shown. */
  originalMessageContent?: MessageContent
  originalMessageType?: MessageType
  originalMessageCreatorName?: string
  /**
   * Whether this message forwards the original, which is then in another topic and isn't a product.
   * Otherwise it quotes the original.
   */
  isForward: boolean
}

type StatisticValues = {
  views: number
  /** The number of payments for the message. */
  paymentCount: number
  paymentAmount: number
  /** The amount that the viewer paid for the post. */
  donatedAmount?: number | null
  /** Whether the viewer paid for the post, tipped it or gave it a paid like. */
  isDonated: boolean
  /** The viewer's share of a red envelope. */
  myAmount: number
  /** The same amount in mBTC. */
  myMbtcAmount: number
  commentsCount: number
}

type RoomValues = {
  viewerId: string
  roomType: RoomType
  roomName: string
  roomImage?: string | null
  roomPaymentRule: PaymentRule
  /** Whether the room isn't free for everyone. */
  isPaidRoom: boolean
  /** Whether the message can get a paid like. */
  isPaidLike: boolean
  /** Whether the viewer subscribes to the room. */
  isSubscriber: boolean
  isCreatorOrAdmin: boolean
  /** The id of the creator whom the viewer assists. */
  assistantFor?: string
  /** The topic that the list shows. */
  activeTopicId: string
  isServiceTopic: boolean
  canWriteMessage: boolean
  allowedToSeeViewsCounter: boolean
  allowedToAddReactions: boolean
  /** Whether the list shows the comments on a message. */
  isCommentsMode: boolean
  /** Whether the messages of the list can be commented on. */
  isCommentsAvailable: boolean
}

type DisplayState = {
  /** Shows the picture of the room, and the names of the room and the topic. */
  isFeedMode: boolean
  isMultiSelectEnabled: boolean
  isMultiSelectedMessage: boolean
  /** Highlights the row. */
  isSelectedMessage: boolean
  /** Shades the row lightly. */
  isActiveMessage: boolean
  searchValue?: string
  tooltip?: MessageTooltip
  /** Lets the list play and pause the voice message. */
  playerRef?: Player
}

/** A component around the row, such as the message menu or the choice of reactions. */
export type MessageTooltip<Args extends object = object> = {
  component: ComponentType<PropsWithChildren<Args>>
  args: Args
}

/** Without a handler, a press does nothing. */
type MessageEvents = {
  onPressItem?: (event: MessagePressEvent) => void
  onLongPressItem?: (event: MessagePressEvent, press: GestureResponderEvent) => void
  /** Called after a swipe, to quote the message. */
  onReply?: (event: MessagePressEvent) => void
  onPressAvatar?: (event: { message: Message }) => void
  onPressActionsMenu?: (event: { message: Message }) => void
  onPressViewsCounter?: (event: { message: Message }) => void
  onPressWord?: (event: TextPressEvent) => void
  /** Without a `reaction`, the user wants to choose one. */
  onPressReaction?: (event: { message: Message; reaction?: string }) => void
  /** Called to show who reacted. */
  onLongPressReaction?: (event: { message: Message }) => void
  onPressComments?: (event: CommentsPressEvent) => unknown
  onPressPayment?: (event: MessagePaymentEvent) => void
  onPressBuyProduct?: (message: Message) => void
  onPressRedEnvelope?: (message: Message) => void
  onPressResend?: (message: Message, product?: Product) => void
  /** Called when the voice message has ended. */
  onFinishAudio?: () => void
  onShowTipMessage?: (banner: { message: string; type: TypeTipMessage }) => void
}

export type MessagePressEvent = Pick<
  VerticalListItemProps,
  "isForward" | "message" | "originalMessage"
> & {
  /** Whether the user pressed the quote. */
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
  /** Only for appointments. */
  invite?: AppointmentInvite
}
