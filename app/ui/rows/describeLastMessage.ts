import type { MessageContent } from "@/data/protocol"
import { common, MessageState, MessageType, notification } from "@/foundation"
import { texts } from "./texts"

export type LastMessageValues = {
  type?: MessageType | null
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
  const { message, name: topic = "", openerName = "", senderName = "" } = content ?? {}
  switch (type) {
    case MessageType.TOPIC_CREATED:
      return `${name}: ${texts.createdTopic()} ${topic}`
    case MessageType.ATTACHMENT:
      return `${name}: ${common.sentFile()}`
    case MessageType.VOICE:
      return `${name}: ${texts.voiceMessage()}`
    case MessageType.USER_JOINED:
      return texts.userJoined({ name })
    case MessageType.USER_LEFT:
      return texts.userLeft({ name })
    case MessageType.SHOP_PRODUCT:
      return notification.newMessageProduct({ userName: name })
    case MessageType.APPOINTMENT:
      return texts.sentAppointment({ userName: name })
    case MessageType.APPOINTMENT_REMINDER:
      return texts.appointmentReminder()
    case MessageType.SOMEONE_OPEN_RED_ENVELOPE:
      return notification.newMessageRedEnvelopeOwner({ userName: openerName })
    case MessageType.REACTION_NOTIFICATION: {
      const { emoji = "", roomName = "" } = content ?? {}
      return notification.reactionNotificationMessage({ senderName, emoji, roomName })
    }
  }
  const title = type && NOTICE_TITLES[type]
  if (title) return title()
  if (state === MessageState.REMOVED) return `${name}: ${common.deletedMessage()}`
  const preview = type === MessageType.TEXT && [name, message].filter(Boolean).join(": ")
  return preview || common.noMessage()
}

const NOTICE_TITLES: { [Type in MessageType]?: () => string } = {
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
}
