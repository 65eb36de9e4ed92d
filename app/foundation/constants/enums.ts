/**
 * The enumerations that all layers share. The service sends these values and the local database
 * stores them, so they must not be changed. This file imports nothing, because the local service
 * uses it too.
 */

/** The union of an enumeration's values. Each enumeration has a type with the same name. */
type Value<T> = T[keyof T]

// Rooms

/** `DIRECT` is a one-to-one chat. */
export const RoomType = {
  GROUP: "GROUP",
  CHANNEL: "CHANNEL",
  DIRECT: "DIRECT",
  PRIVATE: "PRIVATE",
  SUPPORT: "SUPPORT",
  NOTIFICATION_CHANNEL: "NOTIFICATION_CHANNEL",
} as const
export type RoomType = Value<typeof RoomType>

/** Another name for `RoomType`. No screen uses this. */
export const roomType = RoomType

/** Reported by the service. A stored room without a size is small. */
export const RoomSize = { SMALL: "SMALL", LARGE: "LARGE" } as const
export type RoomSize = Value<typeof RoomSize>

/** The values of a room's `opened` flag. A stored room without the flag is open. */
export const roomOpeningType = { OPENED: true, CLOSED: false } as const
export type roomOpeningType = Value<typeof roomOpeningType>

export const isPrivateOrDirectRoom = (type?: string | null): boolean =>
  type === RoomType.PRIVATE || type === RoomType.DIRECT

// Topics

/** `Comment` is the thread of comments below one message. */
export const TopicType = { Standard: "STANDARD", Comment: "COMMENT" } as const
export type TopicType = Value<typeof TopicType>

export const topicState = { ACTIVE: "ACTIVE", DELETED: "DELETED" } as const
export type topicState = Value<typeof topicState>

/** Reserved names. Users see a translated name instead (`getTopicDisplayName`). */
export const TopicName = {
  GENERAL: "__general_topic__",
  PAYMENTS: "__payments_topic__",
  REACTIONS: "__reactions_topic__",
  RECEIPTS: "__receipts_topic__",
  RED_ENVELOPES: "__red_envelopes_topic__",
  BILLINGS: "__billings_topic__",
  SHOP: "__shop_topic__",
  ORDERS: "__orders_topic__",
  SUBSCRIPTIONS: "__subscriptions_topic__",
} as const
export type TopicName = Value<typeof TopicName>

// Messages

/**
 * The service only knows `NEW`, `EDITED`, `REMOVED` and `MOVED`. `messages/situations.ts` lists what
 * the states mean on this device.
 */
export const MessageState = {
  DRAFT: "DRAFT",
  NEW: "NEW",
  EDITED: "EDITED",
  REMOVED: "REMOVED",
  PROCESSING: "PROCESSING",
  SENDING: "SENDING",
  FAILED: "FAILED",
  MOVED: "MOVED",
} as const
export type MessageState = Value<typeof MessageState>

/** Messages that haven't left the device. */
export const UNSENT_STATES: readonly MessageState[] = [
  MessageState.DRAFT,
  MessageState.SENDING,
  MessageState.FAILED,
]

/** Messages that the service hasn't confirmed: those, and the ones that are on their way. */
export const UNCONFIRMED_STATES: readonly MessageState[] = [
  ...UNSENT_STATES,
  MessageState.PROCESSING,
]

/** Why a message was not sent. If the service has refused it, its own words are stored instead. */
export const SendingFailure = {
  TOPIC_DELETED: "TOPIC_DELETED",
  TEXT_TOO_LONG: "TEXT_TOO_LONG",
  FILE_NOT_UPLOADED: "FILE_NOT_UPLOADED",
  NO_TOPIC: "NO_TOPIC",
  NO_ANSWER: "NO_ANSWER",
  /** The message has waited too long for a connection. */
  OUTDATED: "OUTDATED",
} as const
export type SendingFailure = Value<typeof SendingFailure>

/** No screen uses this. */
export const MESSAGE_STATE = {
  new: MessageState.NEW,
  edited: MessageState.EDITED,
  removed: MessageState.REMOVED,
  processing: MessageState.PROCESSING,
} as const

export const MessageType = {
  USER_JOINED: "USER_JOINED",
  USER_LEFT: "USER_LEFT",
  TEXT: "TEXT",
  INVITATION: "INVITATION",
  ROOM_CREATED: "ROOM_CREATED",
  TOPIC_CREATED: "TOPIC_CREATED",
  TOPIC_CHANGED: "TOPIC_CHANGED",
  TOPIC_DELETED: "TOPIC_DELETED",
  TOPIC_RESTORED: "TOPIC_RESTORED",
  TOPIC_NOTIFICATION: "TOPIC_NOTIFICATION",
  PAYABLE_CONTENT: "PAYABLE_CONTENT",
  ATTACHMENT: "ATTACHMENT",
  VOICE: "VOICE",
  PAYMENT_RECEIPT: "PAYMENT_RECEIPT",
  PRODUCT_RECEIPT: "PRODUCT_RECEIPT",
  REFERRAL_INCOME: "REFERRAL_INCOME",
  TIP_INCOME: "TIP_INCOME",
  DONATION_INCOME: "DONATION_INCOME",
  SUBSCRIPTION_INCOME: "SUBSCRIPTION_INCOME",
  VERIFICATION: "VERIFICATION",
  MESSAGE_MOVED: "MESSAGE_MOVED",
  VERIFICATION_FINISHED: "VERIFICATION_FINISHED",
  EMAIL_UPDATE: "EMAIL_UPDATE",
  EMAIL_VERIFICATION: "EMAIL_VERIFICATION",
  SHOP_PRODUCT: "SHOP_PRODUCT",
  BUY_PRODUCT: "BUY_PRODUCT",
  PRODUCT_CHANGED: "PRODUCT_CHANGED",
  APPOINTMENT: "APPOINTMENT",
  OPEN_RED_ENVELOPE: "OPEN_RED_ENVELOPE",
  SOMEONE_OPEN_RED_ENVELOPE: "SOMEONE_OPEN_RED_ENVELOPE",
  PAY_FOR_APPOINTMENT: "PAY_FOR_APPOINTMENT",
  APPOINTMENT_RECEIPT: "APPOINTMENT_RECEIPT",
  APPOINTMENT_REMINDER: "APPOINTMENT_REMINDER",
  SUBSCRIPTION_PLAN_DEACTIVATED: "SUBSCRIPTION_PLAN_DEACTIVATED",
  SUBSCRIPTION_RENEW_REMINDER: "SUBSCRIPTION_RENEW_REMINDER",
  SUBSCRIPTION_RECEIPT: "SUBSCRIPTION_RECEIPT",
  SUBSCRIPTION_RENEW_FAILED: "SUBSCRIPTION_RENEW_FAILED",
  SUBSCRIPTION_PAYMENT_FAILED: "SUBSCRIPTION_PAYMENT_FAILED",
  SUBSCRIPTION_RENEW_SUCCESS: "SUBSCRIPTION_RENEW_SUCCESS",
  SUBSCRIPTION_UPDATED: "SUBSCRIPTION_UPDATED",
  SUBSCRIPTION_CANCELED: "SUBSCRIPTION_CANCELED",
  TRIAL_PERIOD_END: "TRIAL_PERIOD_END",
  REACTION_NOTIFICATION: "REACTION_NOTIFICATION",
} as const
export type MessageType = Value<typeof MessageType>

/** No screen uses this. */
export const MESSAGE_TYPE = {
  join: MessageType.USER_JOINED,
  leave: MessageType.USER_LEFT,
  text: MessageType.TEXT,
  invitation: MessageType.INVITATION,
  roomCreated: MessageType.ROOM_CREATED,
  topicCreated: MessageType.TOPIC_CREATED,
  topicNotification: MessageType.TOPIC_NOTIFICATION,
  attachment: MessageType.ATTACHMENT,
  voice: MessageType.VOICE,
} as const

/** A stored attachment without a state is new. */
export const AttachmentState = {
  NEW: "NEW",
  DRAFT: "DRAFT",
  FAILED: "FAILED",
  REMOVED: "REMOVED",
  UPLOADED: "UPLOADED",
} as const
export type AttachmentState = Value<typeof AttachmentState>

/** Attachments whose files the service has. */
export const UPLOADED_STATES: readonly AttachmentState[] = [
  AttachmentState.NEW,
  AttachmentState.UPLOADED,
]

export const AttachmentType = {
  MEDIA: "MEDIA",
  FILES: "FILES",
  CONTACTS: "CONTACTS",
  LOCATION: "LOCATION",
} as const
export type AttachmentType = Value<typeof AttachmentType>

/**
 * The compression before an upload. `RAW` leaves videos unchanged; images are treated as with
 * `HIGH`.
 */
export const CompressionLevel = { HIGH: "HIGH", MEDIUM: "MEDIUM", RAW: "RAW" } as const
export type CompressionLevel = Value<typeof CompressionLevel>

export const MESSAGE_PAYMENT_TYPES = [
  MessageType.PAYMENT_RECEIPT,
  MessageType.PRODUCT_RECEIPT,
  MessageType.REFERRAL_INCOME,
  MessageType.TIP_INCOME,
  MessageType.DONATION_INCOME,
  MessageType.SUBSCRIPTION_INCOME,
  MessageType.EMAIL_UPDATE,
  MessageType.PAY_FOR_APPOINTMENT,
  MessageType.OPEN_RED_ENVELOPE,
  MessageType.SOMEONE_OPEN_RED_ENVELOPE,
  MessageType.APPOINTMENT_RECEIPT,
  MessageType.SUBSCRIPTION_RECEIPT,
] as const satisfies readonly MessageType[]
export type PaymentMessageType = (typeof MESSAGE_PAYMENT_TYPES)[number]

export const MESSAGE_SUBSCRIPTIONS_TYPES = [
  MessageType.SUBSCRIPTION_PLAN_DEACTIVATED,
  MessageType.SUBSCRIPTION_RENEW_REMINDER,
  MessageType.SUBSCRIPTION_RENEW_FAILED,
  MessageType.SUBSCRIPTION_PAYMENT_FAILED,
  MessageType.SUBSCRIPTION_RENEW_SUCCESS,
  MessageType.SUBSCRIPTION_UPDATED,
  MessageType.SUBSCRIPTION_CANCELED,
  MessageType.TRIAL_PERIOD_END,
] as const satisfies readonly MessageType[]
export type SubscriptionMessageType = (typeof MESSAGE_SUBSCRIPTIONS_TYPES)[number]

/**
 * The messages of the two groups above are notices that are treated alike, except for their texts.
 * For all other types, tables have a line for each.
 */
export type OtherMessageType = Exclude<MessageType, PaymentMessageType | SubscriptionMessageType>

export const MESSAGE_PRODUCT_TYPES = [
  MessageType.SHOP_PRODUCT,
  MessageType.BUY_PRODUCT,
  MessageType.PRODUCT_CHANGED,
] as const satisfies readonly MessageType[]
type ProductMessageType = (typeof MESSAGE_PRODUCT_TYPES)[number]

/** Whether messages that belong to none of these groups count as unread and cause notifications. */
const IS_NEWS: Record<Exclude<OtherMessageType, ProductMessageType>, boolean> = {
  TEXT: true,
  ATTACHMENT: true,
  VOICE: true,
  VERIFICATION: true,
  VERIFICATION_FINISHED: true,
  APPOINTMENT: true,
  REACTION_NOTIFICATION: true,
  USER_JOINED: false,
  USER_LEFT: false,
  INVITATION: false,
  ROOM_CREATED: false,
  TOPIC_CREATED: false,
  TOPIC_CHANGED: false,
  TOPIC_DELETED: false,
  TOPIC_RESTORED: false,
  TOPIC_NOTIFICATION: false,
  PAYABLE_CONTENT: false,
  MESSAGE_MOVED: false,
  EMAIL_VERIFICATION: false,
  // Reminders do cause notifications, but don't count as unread.
  APPOINTMENT_REMINDER: false,
}

/** Only messages of these types count as unread and cause notifications. */
export const MESSAGE_USER_TYPES: readonly MessageType[] = [
  ...(Object.keys(IS_NEWS) as (keyof typeof IS_NEWS)[]).filter((type) => IS_NEWS[type]),
  ...MESSAGE_PAYMENT_TYPES,
  ...MESSAGE_PRODUCT_TYPES,
  ...MESSAGE_SUBSCRIPTIONS_TYPES,
]

export const isPaymentMessage = (type?: string | null): type is PaymentMessageType =>
  MESSAGE_PAYMENT_TYPES.some((member) => member === type)

export const isSubscriptionMessage = (type?: string | null): type is SubscriptionMessageType =>
  MESSAGE_SUBSCRIPTIONS_TYPES.some((member) => member === type)

// Local database and websocket

/** The record classes of the local database. */
export const TableName = {
  ATTACHMENT: "Attachment",
  CONTACT: "Contact",
  INVITATION: "Invitation",
  MESSAGE: "Message",
  MESSAGE_STATISTIC: "MessageStatistic",
  PRODUCT: "Product",
  RED_ENVELOPE: "RedEnvelope",
  REACTION: "Reaction",
  ROOM: "Room",
  DISCOVERY_ROOM: "DiscoveryRoom",
  TOPIC: "Topic",
  COMMENTS_COUNT: "CommentsCount",
  USER: "User",
  SEARCH_HISTORY: "SearchHistory",
  MESSAGE_SUGGEST: "MessageSuggest",
  PATIENT: "Patient",
  LINK_META: "LinkMeta",
  ADDRESS: "Address",
  APPOINTMENT: "Appointment",
  APPOINTMENT_INVITE: "AppointmentInvite",
  FEED_POST: "FeedPost",
} as const
export type TableName = Value<typeof TableName>

/** The `event` of a websocket frame and of a push payload. */
export const EventType = {
  MESSAGE_ADDED: "MESSAGE_ADDED",
  MESSAGE_REMOVED: "MESSAGE_REMOVED",
  MESSAGE_CHANGED: "MESSAGE_CHANGED",
  MESSAGE_RECEIVED: "MESSAGE_RECEIVED",
  MESSAGES_VIEWS_REQUESTED: "MESSAGES_VIEWS_REQUESTED",
  MESSAGES_VIEWS_RESPONSE: "MESSAGES_VIEWS_RESPONSE",
  USER_JOINED: "USER_JOINED",
  USER_LEFT: "USER_LEFT",
  PROFILE_CHANGED: "PROFILE_CHANGED",
  REACTED: "REACTED",
  PRODUCT_STATE_CHANGED: "PRODUCT_STATE_CHANGED",
  REACTIONS_CHANGED: "REACTIONS_CHANGED",
  TOPIC_CREATED: "TOPIC_CREATED",
  TOPIC_CHANGED: "TOPIC_CHANGED",
  TOPIC_DELETED: "TOPIC_DELETED",
  TOPIC_RESTORED: "TOPIC_RESTORED",
  CLOSE: "CLOSE",
  TOPIC_SWITCHED: "TOPIC_SWITCHED",
  STATUS: "STATUS",
  ROOM_CLOSED: "ROOM_CLOSED",
  INVITATION_CREATED: "INVITATION_CREATED",
  INVITATION_DECLINED: "INVITATION_DECLINED",
  ROOM_UPDATED: "ROOM_UPDATED",
  DIRECT_ROOM_CREATED: "DIRECT_ROOM_CREATED",
  MESSAGES_MOVED: "MESSAGES_MOVED",
  PRODUCT_BOUGHT: "PRODUCT_BOUGHT",
  APPOINTMENT_RESPONSE_CHANGED: "APPOINTMENT_RESPONSE_CHANGED",
  APPOINTMENT_DELETED: "APPOINTMENT_DELETED",
} as const
export type EventType = Value<typeof EventType>

/** The `contentType` of a websocket frame. */
export const EventContentType = {
  NOTIFICATION: "NOTIFICATION",
  MESSAGE: "MESSAGE",
  MESSAGES_VIEWS: "MESSAGES_VIEWS",
  PAID_LIKE_STATISTIC: "PAID_LIKE_STATISTIC",
  PAID_POST_STATISTIC: "PAID_POST_STATISTIC",
  BOUGHT_PRODUCT_STATISTIC: "BOUGHT_PRODUCT_STATISTIC",
  RED_ENVELOPE_STATISTIC: "RED_ENVELOPE_STATISTIC",
  MESSAGES_VIEWS_FILTER: "MESSAGES_VIEWS_FILTER",
  REACTION: "REACTION",
  REACTIONS: "REACTIONS",
  PROFILE: "PROFILE",
  TOPIC: "TOPIC",
  KEEP_ALIVE: "KEEP_ALIVE",
  CLOSE_CONNECTION: "CLOSE_CONNECTION",
  CONFIRMATION: "CONFIRMATION",
  ACTIVE_TOPIC: "ACTIVE_TOPIC",
  RECEIPT: "RECEIPT",
  ROOM: "ROOM",
  INVITE: "INVITE",
  PAYMENTS_CHANGED: "PAYMENTS_CHANGED",
  MOVED_MESSAGES: "MOVED_MESSAGES",
  PRODUCT: "PRODUCT",
  APPOINTMENT_PAYMENT: "APPOINTMENT_PAYMENT",
  APPOINTMENT_RESPONSE: "APPOINTMENT_RESPONSE",
  APPOINTMENT: "APPOINTMENT",
} as const
export type EventContentType = Value<typeof EventContentType>

// Payments and products

/** Who may read a room or a post. */
export const PaymentRule = { FREE: "FREE", PAID: "PAID", SUBSCRIPTION: "SUBSCRIPTION" } as const
export type PaymentRule = Value<typeof PaymentRule>

export const PaidVariant = {
  MESSAGE: "MESSAGE",
  PRODUCT: "PRODUCT",
  SUBSCRIPTION: "SUBSCRIPTION",
  RED_ENVELOPE: "RED_ENVELOPE",
} as const
export type PaidVariant = Value<typeof PaidVariant>

/** Only "Product" begins with a capital letter, because the service expects it that way. */
export const PaymentType = {
  PaidLike: "tip",
  Donate: "donate",
  Product: "Product",
  PayPerPost: "payPerPost",
  RedEnvelope: "redEnvelope",
  Subscription: "subscription",
  AppointmentInvite: "appointmentInvite",
} as const
export type PaymentType = Value<typeof PaymentType>

export const PaymentProvider = { Stripe: "STRIPE", HIX: "HIX" } as const
export type PaymentProvider = Value<typeof PaymentProvider>

export const Currency = { USD: "USD", EUR: "EUR" } as const
export type Currency = Value<typeof Currency>

export const CurrencySign = { USD: "$", EUR: "€" } as const
export type CurrencySign = Value<typeof CurrencySign>

/** The first currency that is also used on the device is the default. */
export const SUPPORTED_CURRENCIES: readonly Currency[] = [Currency.USD, Currency.EUR]

export const ProductState = {
  SOLD: "SOLD",
  DRAFT: "DRAFT",
  EXPIRED: "EXPIRED",
  AVAILABLE: "AVAILABLE",
} as const
export type ProductState = Value<typeof ProductState>

export const ProductType = { E_COMMERCE: "E_COMMERCE", RED_ENVELOPE: "RED_ENVELOPE" } as const
export type ProductType = Value<typeof ProductType>

/** The interval at which a subscription is paid. */
export const SubscriptionIntervalType = { MONTH: "MONTH", YEAR: "YEAR" } as const
export type SubscriptionIntervalType = Value<typeof SubscriptionIntervalType>

export const SubscriptionRepeatType = { RECURRING: "RECURRING" } as const
export type SubscriptionRepeatType = Value<typeof SubscriptionRepeatType>

export const SubscriptionPlanState = {
  ACTIVE: "ACTIVE",
  TRIALING: "TRIALING",
  INCOMPLETE: "INCOMPLETE",
  SUSPENDED: "SUSPENDED",
} as const
export type SubscriptionPlanState = Value<typeof SubscriptionPlanState>

// Users and patients

export const UserType = {
  USER: "USER",
  GUEST: "GUEST",
  ADMIN: "ADMIN",
  PATIENT: "PATIENT",
  DOCTOR: "DOCTOR",
  MERCHANT: "MERCHANT",
  CONSUMER: "CONSUMER",
  CLINICAL_STAFF: "CLINICAL_STAFF",
  FINANCIAL_ADMIN: "FINANCIAL_ADMIN",
  SUPER_ADMIN: "SUPER_ADMIN",
} as const
export type UserType = Value<typeof UserType>

/** Hidden in member lists and user searches. */
export const SYSTEM_USER_TYPES: readonly UserType[] = [UserType.ADMIN, UserType.SUPER_ADMIN]

export const UserState = { ACTIVE: "ACTIVE", BLOCKED: "BLOCKED" } as const
export type UserState = Value<typeof UserState>

/** The roles that users of the medical edition can choose. */
export const UserRole = {
  PATIENT: "PATIENT",
  DOCTOR: "DOCTOR",
  CLINICAL_STAFF: "CLINICAL_STAFF",
} as const
export type UserRole = Value<typeof UserRole>

/** The type of the bank account for payouts. */
export const UserAchType = {
  CHECKING_ACCOUNT: "CHECKING_ACCOUNT",
  SAVINGS_ACCOUNT: "SAVINGS_ACCOUNT",
} as const
export type UserAchType = Value<typeof UserAchType>

/** The fields of a user with links to profiles on other sites. */
export const SocialType = {
  fbProfile: "fbProfile",
  instagramProfile: "instagramProfile",
  snapchatProfile: "snapchatProfile",
  twitterProfile: "twitterProfile",
  mediumProfile: "mediumProfile",
  personalSite: "personalSite",
  linkedInProfile: "linkedInProfile",
} as const
export type SocialType = Value<typeof SocialType>

/** In the order in which a profile lists them. */
export const SOCIALS: readonly SocialType[] = Object.values(SocialType)

export const PatientState = { ACTIVE: "ACTIVE", BLOCKED: "BLOCKED" } as const
export type PatientState = Value<typeof PatientState>

// Appointments

/** An invitee's answer. */
export const AppointmentStatus = {
  PENDING: "PENDING",
  ACCEPTED: "ACCEPTED",
  DECLINED: "DECLINED",
} as const
export type AppointmentStatus = Value<typeof AppointmentStatus>

export const AppointmentState = { NEW: "NEW", DELETED: "DELETED" } as const
export type AppointmentState = Value<typeof AppointmentState>

export const AppointmentPaymentState = {
  PAID: "PAID",
  WAITING_FOR_PAYMENT: "WAITING_FOR_PAYMENT",
} as const
export type AppointmentPaymentState = Value<typeof AppointmentPaymentState>

export const AppointmentRepeatType = {
  ONCE: "ONCE",
  DAY: "DAY",
  WEEK: "WEEK",
  TWO_WEEK: "TWO_WEEK",
} as const
export type AppointmentRepeatType = Value<typeof AppointmentRepeatType>
