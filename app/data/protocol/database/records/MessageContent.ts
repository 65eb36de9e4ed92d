import type {
  AttachmentState,
  AttachmentType,
  RoomType,
  SubscriptionIntervalType,
} from "@/foundation"

/** What a message says. Which fields it has depends on the message's type; any may be absent. */
export type MessageContent = TextContent &
  NoticeContent &
  SubscriptionContent &
  OrderContent & {
    /** The address that opens the message. */
    deepLink?: string
    /** The voice recording; in a notice, the page with the details. */
    url?: string
    /** The topic that was created, deleted or restored; the room of an invitation. */
    name?: string
    appointmentId?: string
    /** The series that a repeated appointment belongs to. */
    chainId?: string
    /** When the appointment begins that the message reminds of. */
    startTime?: string
  }

type TextContent = {
  /** The text, with its mentions as tokens. */
  message?: string
  /** What everybody may read of a paid text. */
  preview?: string
  /** The blurred picture shown in place of paid attachments. */
  blurUrl?: string
  attachments?: MessageAttachment[]
  /** The message that this one quotes or forwards. */
  original?: { id: string; uuid?: string; roomId?: string; topicId?: string }
  /** Where it is now, if it was moved. */
  newTopicId?: string
}

/** One file of a message, as it is sent. `Attachment` keeps its state on this device. */
export type MessageAttachment = {
  url?: string
  /** The file on this device; never taken from a message received. */
  path?: string
  thumbnailUrl?: string | null
  preSignedUrl?: string
  created?: string | Date
  messageId?: string
  roomId?: string
  topicId?: string
  state?: AttachmentState
  type?: AttachmentType
  contentType?: string
  mime?: string
  name?: string
  caption?: string
  /** In bytes. */
  size?: number
  /** Its place within the message. */
  order?: number
}

/** What the service tells about payments, verifications and reactions. */
type NoticeContent = {
  amount?: number
  amountMbtc?: number
  currency?: string
  /** Who paid or bought. */
  senderId?: string
  /** Who was referred. */
  refereeId?: string
  /** Who opened the red envelope. */
  openerId?: string
  openerName?: string
  creatorId?: string
  /** Whose account was verified. */
  accountId?: string
  accountName?: string
  roomId?: string
  topicId?: string
  roomName?: string
  roomType?: RoomType
  /** The verification code. */
  code?: string
  /** The reaction that `senderName` gave to the message `messageUuid`. */
  emoji?: string
  senderName?: string
  messageUuid?: string
}

type SubscriptionContent = {
  subId?: string
  subscriberId?: string
  planName?: string
  planInterval?: SubscriptionIntervalType
  planIntervalCount?: number
  endDate?: string
  trialDateEnd?: string
  subscriptionStartingDate?: string
  /** `old…` and `new…` tell how a plan was before and after its change. */
  oldPlanName?: string
  oldPrice?: number
  oldCurrency?: string
  oldPlanInterval?: SubscriptionIntervalType
  oldPlanIntervalCount?: number
  newPlanName?: string
  newPrice?: number
  newCurrency?: string
  newPlanInterval?: SubscriptionIntervalType
  newPlanIntervalCount?: number
}

type OrderContent = {
  productId?: string
  /** Who sold it. */
  ownerId?: string
  /** The message that offered the product. */
  messageUUID?: string
  quantity?: number
  streetAddress?: string
  apartment?: string
  city?: string
  state?: string
  zipCode?: string
  country?: string
  email?: string
  phone?: string
}
