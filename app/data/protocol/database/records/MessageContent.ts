import type {
  AttachmentState,
  AttachmentType,
  RoomType,
  SubscriptionIntervalType,
} from "@/foundation"

/** The content of a message. The fields depend on its type, and any of them can be absent. */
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
    /** The chain of a repeated appointment. */
    chainId?: string
    /** For reminders: the start of the appointment. */
    startTime?: string
  }

type TextContent = {
  /** The text, with its mentions as tokens. */
  message?: string
  /** The part of a paid text that is visible without paying. */
  preview?: string
  /** The blurred picture shown in place of paid attachments. */
  blurUrl?: string
  attachments?: MessageAttachment[]
  /** The message that this one quotes or forwards. */
  original?: { id: string; uuid?: string; roomId?: string; topicId?: string }
  /** The new topic of a moved message. */
  newTopicId?: string
}

/** One file of a message, as it is sent. `Attachment` keeps its state on this device. */
export type MessageAttachment = {
  url?: string
  /** The path of the local file. It is removed from received messages. */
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
  /** The position within the message. */
  order?: number
}

/** The content of notices about payments, verifications and reactions. */
type NoticeContent = {
  amount?: number
  amountMbtc?: number
  currency?: string
  /** The user who paid. */
  senderId?: string
  /** The user who was referred. */
  refereeId?: string
  /** The user who opened the red envelope. */
  openerId?: string
  openerName?: string
  creatorId?: string
  /** The user whose account was verified. */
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
  /** The plan before (`old…`) and after (`new…`) the change. */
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
  /** The seller. */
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
