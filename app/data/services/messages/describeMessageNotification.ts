/*
 * Turns a message notice into the title and body of a notification. The content is first flattened
 * into one set of values, from which the writers that `TEXTS` holds for the message type make
 * their texts. Where there is no writer, the title names the room and topic, and the body quotes
 * the message. A mention of the viewer is applied last and replaces only the body.
 */
import type { MessageContent } from "@/data/protocol"
import {
  common,
  currencyFormat,
  decodePatientMentionsWithFallback,
  decodeUserMentionsWithFallback,
  getRoomTypeMessage,
  getTopicDisplayName,
  isPayPost,
  lookUp,
  MessageType,
  notification,
  RoomType,
} from "@/foundation"
import type { MessageNotice } from "./types"

type NotificationTexts = { title: string; body: string }

/** Returns the texts for the notification of a message. */
export const describeMessageNotification = (
  { room, topic, member, payload }: Required<Omit<MessageNotice, "topic">> & MessageNotice,
  viewerId?: string,
): NotificationTexts => {
  const { type, paymentRule, mentions } = payload.data
  const content = payload.data.content ?? {}
  const userName = member.visibleAs
  // An empty name counts as missing too. A direct room is then titled with the sender's name,
  // while other rooms get an empty title.
  const roomTitle = room.name || (room.type === RoomType.DIRECT ? userName : "")
  const topicLabel = topic ? getTopicDisplayName(topic.name) : ""
  // Of a paid post only the preview is quoted, so the notification doesn't reveal what has to be
  // paid for.
  const message =
    type === MessageType.VOICE ? common.voiceMessage() : shownText(content, isPayPost(paymentRule))

  // Undefined for types without writers, so that both fallbacks below apply.
  const texts = lookUp(TEXTS, type)
  const values = readValues(content, userName, getRoomTypeMessage(room.type))
  // With the title "Garden" and the label "Roses", this gives "Garden#Roses".
  const usualTitle = topicLabel ? `${roomTitle}#${topicLabel}` : roomTitle
  // Title and body fall back separately: `ATTACHMENT` has only a body writer, so it keeps the
  // usual title.
  const notice = {
    title: texts?.title?.(values) ?? usualTitle,
    body: texts?.body(values) ?? notification.newMessage({ userName, message }),
  }
  // Without a `viewerId`, a mention can't be recognised and the notice stays as it is.
  if (!viewerId || !mentions?.includes(viewerId)) return notice
  const topicOrRoomName = topicLabel || roomTitle
  return { ...notice, body: notification.mentionUser({ userName, topicOrRoomName, message }) }
}

/**
 * A missing text becomes "", so the decoders get a string. Patient mentions are decoded in the
 * result of decoding user mentions.
 */
const shownText = ({ message, preview }: MessageContent, isLocked: boolean): string =>
  decodePatientMentionsWithFallback(
    decodeUserMentionsWithFallback((isLocked ? preview : message) ?? ""),
  )

/**
 * Missing fields become "", so that writers don't have to check for them. An amount that is
 * missing or 0 stays the plain number 0, without a currency. The room's own kind takes precedence
 * over the `roomType` in the content, which only fills in when that kind is empty.
 */
const readValues = (content: MessageContent, userName: string, roomKind: string) => ({
  userName,
  amount: content.amount ? currencyFormat(content.amount, content.currency) : 0,
  amountMbtc: content.amountMbtc ?? "",
  url: content.url ?? "",
  deepLink: content.deepLink ?? "",
  roomName: content.roomName ?? "",
  roomType: roomKind || (content.roomType ?? ""),
  planName: content.planName ?? "",
  code: content.code ?? "",
  startTime: content.startTime ?? "",
})

/**
 * Writers get all values and pick what they need. The type follows `readValues`, so a field added
 * there is available to each of them.
 */
type Write = (values: ReturnType<typeof readValues>) => string

/**
 * The table below refers to these functions without calling them, so a text is only made when a
 * notification is described.
 */
const n = notification

/** Undefined for messages that are quoted in the notification. */
const TEXTS: Record<MessageType, { title?: Write; body: Write } | undefined> = {
  TEXT: undefined,
  VOICE: undefined,
  ATTACHMENT: { body: n.attachments },
  SHOP_PRODUCT: { body: n.newMessageProduct },
  PRODUCT_CHANGED: undefined,
  BUY_PRODUCT: { title: n.paymentProductTitle, body: n.paymentProductMessage },
  APPOINTMENT: { title: n.appointmentTitle, body: n.appointmentText },
  APPOINTMENT_REMINDER: { title: n.appointmentReminderTitle, body: n.appointmentReminderText },
  VERIFICATION: { title: n.verificationCodeTitle, body: n.verificationCodeMessage },
  VERIFICATION_FINISHED: {
    title: n.identityVerification,
    // This text takes the bare name instead of the object with all values, hence the wrapper.
    body: ({ userName }) => n.identityVerificationText(userName),
  },
  EMAIL_VERIFICATION: { title: n.emailVerification, body: n.emailVerificationText },
  PAYMENT_RECEIPT: { title: n.paymentReceiptTitle, body: n.paymentReceiptMessage },
  PRODUCT_RECEIPT: { title: n.productReceiptTitle, body: n.productReceiptMessage },
  REFERRAL_INCOME: { title: n.paymentReferralTitle, body: n.paymentReferralMessage },
  TIP_INCOME: { title: n.paymentTipTitle, body: n.paymentTipMessage },
  DONATION_INCOME: { title: n.paymentDonationTitle, body: n.paymentDonationMessage },
  SUBSCRIPTION_INCOME: { title: n.paymentDonationTitle, body: n.paymentSubscriptionMessage },
  EMAIL_UPDATE: { title: n.paymentEmailUpdateTitle, body: n.paymentEmailUpdateMessage },
  PAY_FOR_APPOINTMENT: { title: n.paymentAppointmentTitle, body: n.paymentAppointmentMessage },
  APPOINTMENT_RECEIPT: {
    title: n.paymentAppointmentPatientTitle,
    body: n.paymentAppointmentPatientMessage,
  },
  OPEN_RED_ENVELOPE: {
    title: n.paymentRedEnvelopeReceiverTitle,
    body: n.paymentRedEnvelopeReceiverMessage,
  },
  SOMEONE_OPEN_RED_ENVELOPE: {
    title: n.paymentRedEnvelopeOwnerTitle,
    body: n.paymentRedEnvelopeOwnerMessage,
  },
  SUBSCRIPTION_RECEIPT: { title: n.subscriptionReceiptDescription, body: n.subscriptionReceipt },
  SUBSCRIPTION_PLAN_DEACTIVATED: {
    title: n.subscriptionPlanDeactivatedTitle,
    body: n.subscriptionPlanDeactivatedDescription,
  },
  SUBSCRIPTION_RENEW_REMINDER: {
    title: n.subscriptionRenewReminderTitle,
    body: n.subscriptionRenewReminderDescription,
  },
  SUBSCRIPTION_RENEW_FAILED: {
    title: n.subscriptionRenewFailedTitle,
    body: n.subscriptionRenewFailedDescription,
  },
  SUBSCRIPTION_PAYMENT_FAILED: {
    title: n.subscriptionPaymentFailedTitle,
    body: n.subscriptionPaymentFailedDescription,
  },
  SUBSCRIPTION_RENEW_SUCCESS: {
    title: n.subscriptionRenewSuccessTitle,
    body: n.subscriptionRenewSuccessDescription,
  },
  SUBSCRIPTION_UPDATED: {
    title: n.subscriptionUpdatedTitle,
    body: n.subscriptionUpdatedDescription,
  },
  SUBSCRIPTION_CANCELED: {
    title: n.subscriptionCanceledTitle,
    body: n.subscriptionCanceledDescription,
  },
  TRIAL_PERIOD_END: { title: n.endTrialPeriodTitle, body: n.endTrialPeriodDescription },
  // These cause no notifications.
  USER_JOINED: undefined,
  USER_LEFT: undefined,
  INVITATION: undefined,
  ROOM_CREATED: undefined,
  TOPIC_CREATED: undefined,
  TOPIC_CHANGED: undefined,
  TOPIC_DELETED: undefined,
  TOPIC_RESTORED: undefined,
  TOPIC_NOTIFICATION: undefined,
  PAYABLE_CONTENT: undefined,
  MESSAGE_MOVED: undefined,
  REACTION_NOTIFICATION: undefined,
}
