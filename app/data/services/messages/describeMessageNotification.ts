import type { MessageContent } from "@/data/protocol"
import {
  common,
  currencyFormat,
  decodePatientMentionsWithFallback,
  decodeUserMentionsWithFallback,
  getRoomTypeMessage,
  getTopicDisplayName,
  isPayPost,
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
  const roomTitle = room.name || (room.type === RoomType.DIRECT ? userName : "")
  const topicLabel = topic ? getTopicDisplayName(topic.name) : ""
  const message =
    type === MessageType.VOICE ? common.voiceMessage() : shownText(content, isPayPost(paymentRule))

  const notice = {
    title: topicLabel ? `${roomTitle}#${topicLabel}` : roomTitle,
    body: notification.newMessage({ userName, message }),
    ...describeType(type, content, userName, getRoomTypeMessage(room.type)),
  }
  if (!viewerId || !mentions?.includes(viewerId)) return notice
  const topicOrRoomName = topicLabel || roomTitle
  return { ...notice, body: notification.mentionUser({ userName, topicOrRoomName, message }) }
}

const shownText = ({ message, preview }: MessageContent, isLocked: boolean): string =>
  decodePatientMentionsWithFallback(
    decodeUserMentionsWithFallback((isLocked ? preview : message) ?? ""),
  )

/** Returns the texts for messages that don't use the default ones. */
const describeType = (
  type: MessageType | undefined,
  content: MessageContent,
  userName: string,
  roomKind: string,
): Partial<NotificationTexts> | undefined => {
  const {
    url = "",
    deepLink = "",
    roomName = "",
    planName = "",
    code = "",
    startTime = "",
  } = content
  const { currency, amountMbtc = "" } = content
  const amount = content.amount ? currencyFormat(content.amount, currency) : 0
  const roomType = roomKind || (content.roomType ?? "")
  const n = notification
  switch (type) {
    case MessageType.ATTACHMENT:
      return { body: n.attachments({ userName }) }
    case MessageType.SHOP_PRODUCT:
      return { body: n.newMessageProduct({ userName }) }
    case MessageType.PAYMENT_RECEIPT:
      return {
        title: n.paymentReceiptTitle(),
        body: n.paymentReceiptMessage({ userName, amount, url }),
      }
    case MessageType.PRODUCT_RECEIPT:
      return {
        title: n.productReceiptTitle(),
        body: n.productReceiptMessage({ userName, amount, url }),
      }
    case MessageType.SUBSCRIPTION_RECEIPT:
      return {
        title: n.subscriptionReceiptDescription({ amount }),
        body: n.subscriptionReceipt({ url, amount, roomName }),
      }
    case MessageType.REFERRAL_INCOME:
      return {
        title: n.paymentReferralTitle(),
        body: n.paymentReferralMessage({ amount, url }),
      }
    case MessageType.TIP_INCOME:
      return { title: n.paymentTipTitle(), body: n.paymentTipMessage({ url, amount, deepLink }) }
    case MessageType.DONATION_INCOME:
      return { title: n.paymentDonationTitle(), body: n.paymentDonationMessage({ amount, url }) }
    case MessageType.SUBSCRIPTION_INCOME:
      return {
        title: n.paymentDonationTitle(),
        body: n.paymentSubscriptionMessage({ userName, roomName, amount, url, roomType }),
      }
    case MessageType.SUBSCRIPTION_PLAN_DEACTIVATED:
      return {
        title: n.subscriptionPlanDeactivatedTitle(),
        body: n.subscriptionPlanDeactivatedDescription({ roomName, roomType, planName }),
      }
    case MessageType.SUBSCRIPTION_RENEW_REMINDER:
      return {
        title: n.subscriptionRenewReminderTitle(),
        body: n.subscriptionRenewReminderDescription(),
      }
    case MessageType.SUBSCRIPTION_RENEW_FAILED:
      return {
        title: n.subscriptionRenewFailedTitle(),
        body: n.subscriptionRenewFailedDescription(),
      }
    case MessageType.SUBSCRIPTION_PAYMENT_FAILED:
      return {
        title: n.subscriptionPaymentFailedTitle(),
        body: n.subscriptionPaymentFailedDescription(),
      }
    case MessageType.SUBSCRIPTION_RENEW_SUCCESS:
      return {
        title: n.subscriptionRenewSuccessTitle(),
        body: n.subscriptionRenewSuccessDescription(),
      }
    case MessageType.SUBSCRIPTION_UPDATED:
      return { title: n.subscriptionUpdatedTitle(), body: n.subscriptionUpdatedDescription() }
    case MessageType.SUBSCRIPTION_CANCELED:
      return { title: n.subscriptionCanceledTitle(), body: n.subscriptionCanceledDescription() }
    case MessageType.TRIAL_PERIOD_END:
      return { title: n.endTrialPeriodTitle(), body: n.endTrialPeriodDescription() }
    case MessageType.EMAIL_UPDATE:
      return {
        title: n.paymentEmailUpdateTitle(),
        body: n.paymentEmailUpdateMessage({ userName, amount, url }),
      }
    case MessageType.VERIFICATION:
      return { title: n.verificationCodeTitle(), body: n.verificationCodeMessage({ code }) }
    case MessageType.VERIFICATION_FINISHED:
      return { title: n.identityVerification(), body: n.identityVerificationText(userName) }
    case MessageType.EMAIL_VERIFICATION:
      return { title: n.emailVerification(), body: n.emailVerificationText() }
    case MessageType.APPOINTMENT_REMINDER:
      return {
        title: n.appointmentReminderTitle(),
        body: n.appointmentReminderText({ startTime }),
      }
    case MessageType.APPOINTMENT:
      return { title: n.appointmentTitle(), body: n.appointmentText() }
    case MessageType.BUY_PRODUCT:
      return {
        title: n.paymentProductTitle(),
        body: n.paymentProductMessage({ amount, url, deepLink }),
      }
    case MessageType.OPEN_RED_ENVELOPE:
      return {
        title: n.paymentRedEnvelopeReceiverTitle(),
        body: n.paymentRedEnvelopeReceiverMessage({ url, amount, userName, amountMbtc }),
      }
    case MessageType.SOMEONE_OPEN_RED_ENVELOPE:
      return {
        title: n.paymentRedEnvelopeOwnerTitle(),
        body: n.paymentRedEnvelopeOwnerMessage({ deepLink, userName }),
      }
    case MessageType.PAY_FOR_APPOINTMENT:
      return {
        title: n.paymentAppointmentTitle(),
        body: n.paymentAppointmentMessage({ amount, url }),
      }
    case MessageType.APPOINTMENT_RECEIPT:
      return {
        title: n.paymentAppointmentPatientTitle(),
        body: n.paymentAppointmentPatientMessage({ amount, userName, url }),
      }
  }
}
