/*
 * Turns the latest message into one line of text. The message type selects a function from a
 * table, which receives the names and other values of the message, with empty strings for missing
 * ones. Types without a function go on to the notice for removed messages, then to the message's
 * own text, and at last to the notice that there are no messages.
 */
import type { MessageContent } from "@/data/protocol"
import { common, lookUp, MessageState, MessageType, notification } from "@/foundation"
import { texts } from "./texts"

export type LastMessageValues = {
  type?: MessageType | null
  /**
   * Only `REMOVED` matters here, and only for types without a function in `PREVIEWS`.
   */
  state?: MessageState | null
  content?: Pick<
    MessageContent,
    "message" | "name" | "openerName" | "senderName" | "emoji" | "roomName"
  > | null
  /** The author's name, as the viewer sees it. */
  creatorName?: string | null
}

/** Returns the preview of the latest message in a room or topic. */
export const describeLastMessage = ({
  type,
  state,
  content,
  creatorName,
}: LastMessageValues): string => {
  const name = creatorName ?? ""
  // Nothing is found for a missing type, or for one that this client doesn't know. Both continue
  // below like the types listed as undefined.
  const describe = lookUp(PREVIEWS, type)
  // This comes before the check of the state, so a removed attachment still reads "Ann: sent an
  // attachment".
  if (describe) return describe(readValues(content, name))
  if (state === MessageState.REMOVED) return `${name}: ${common.deletedMessage()}`
  // Empty parts are dropped together with the colon: "Ann" and "Hello" give "Ann: Hello", but a
  // missing name gives "Hello" and a missing message "Ann".
  const preview = type === MessageType.TEXT && [name, content?.message].filter(Boolean).join(": ")
  // The preview is false for other types and can be empty for a text, so `??` wouldn't be enough
  // here.
  return preview || common.noMessage()
}

/**
 * Missing values become empty strings, since a template would otherwise print "undefined". The
 * content's `name` is passed as `topicName`, because `name` is already the author's.
 */
const readValues = (content: LastMessageValues["content"], name: string) => ({
  // Some texts call the author "name", others "userName".
  name,
  userName: name,
  topicName: content?.name ?? "",
  openerName: content?.openerName ?? "",
  senderName: content?.senderName ?? "",
  emoji: content?.emoji ?? "",
  roomName: content?.roomName ?? "",
})

/**
 * Derived from the function, so a value added there is available to all entries of the table.
 */
type Values = ReturnType<typeof readValues>

/** Undefined for texts, and for messages about which the list says nothing. */
const PREVIEWS: Record<MessageType, ((values: Values) => string) | undefined> = {
  TEXT: undefined,
  ATTACHMENT: ({ name }) => `${name}: ${common.sentFile()}`,
  VOICE: ({ name }) => `${name}: ${texts.voiceMessage()}`,
  SHOP_PRODUCT: notification.newMessageProduct,
  // Without a topic name, the text ends with a space: "Ann: created topic ".
  TOPIC_CREATED: ({ name, topicName }) => `${name}: ${texts.createdTopic()} ${topicName}`,
  USER_JOINED: texts.userJoined,
  USER_LEFT: texts.userLeft,
  APPOINTMENT: texts.sentAppointment,
  APPOINTMENT_REMINDER: texts.appointmentReminder,
  REACTION_NOTIFICATION: notification.reactionNotificationMessage,
  // This text is about the person who opened the envelope. Passing the values on directly, as
  // other entries do, would fill `userName` with the author's name.
  SOMEONE_OPEN_RED_ENVELOPE: ({ openerName }) =>
    notification.newMessageRedEnvelopeOwner({ userName: openerName }),
  PAYMENT_RECEIPT: notification.paymentReceiptTitle,
  PRODUCT_RECEIPT: notification.productReceiptTitle,
  PAY_FOR_APPOINTMENT: notification.paymentAppointmentTitle,
  APPOINTMENT_RECEIPT: notification.paymentAppointmentPatientTitle,
  REFERRAL_INCOME: notification.paymentReferralTitle,
  BUY_PRODUCT: notification.paymentProductTitle,
  OPEN_RED_ENVELOPE: notification.paymentRedEnvelopeReceiverTitle,
  TIP_INCOME: notification.paymentTipTitle,
  DONATION_INCOME: notification.paymentDonationTitle,
  SUBSCRIPTION_INCOME: notification.paymentSubscriptionTitle,
  EMAIL_UPDATE: notification.paymentEmailUpdateTitle,
  VERIFICATION: notification.verificationCodeTitle,
  VERIFICATION_FINISHED: notification.identityVerification,
  EMAIL_VERIFICATION: notification.emailVerification,
  SUBSCRIPTION_RENEW_REMINDER: notification.subscriptionRenewReminderTitle,
  SUBSCRIPTION_RENEW_FAILED: notification.subscriptionRenewFailedTitle,
  SUBSCRIPTION_PAYMENT_FAILED: notification.subscriptionPaymentFailedTitle,
  SUBSCRIPTION_RENEW_SUCCESS: notification.subscriptionRenewSuccessTitle,
  SUBSCRIPTION_UPDATED: notification.subscriptionUpdatedTitle,
  SUBSCRIPTION_CANCELED: notification.subscriptionCanceledTitle,
  TRIAL_PERIOD_END: notification.endTrialPeriodTitle,
  SUBSCRIPTION_RECEIPT: notification.subscriptionReceiptTitle,
  SUBSCRIPTION_PLAN_DEACTIVATED: notification.subscriptionPlanDeactivatedTitle,
  INVITATION: undefined,
  ROOM_CREATED: undefined,
  TOPIC_CHANGED: undefined,
  TOPIC_DELETED: undefined,
  TOPIC_RESTORED: undefined,
  TOPIC_NOTIFICATION: undefined,
  PAYABLE_CONTENT: undefined,
  MESSAGE_MOVED: undefined,
  PRODUCT_CHANGED: undefined,
}
