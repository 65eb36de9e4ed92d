/*
 * Turns a notification's type and content into one sentence. The content is first flattened into a
 * full set of display strings, with a fallback for what is missing, and the type then selects the
 * template that takes what it needs from them. Types without a template give an empty string, and
 * their content isn't read at all. The person is found separately, because the caller has to load
 * the name before it can pass it in.
 */
import { isValid } from "date-fns"
import type { MessageContent } from "@/data/protocol"
import {
  common,
  currencyFormat,
  formatDay,
  getQuantityMonth,
  getRoomTypeMessage,
  lookUp,
  type MessageType,
  notification,
  type PaymentMessageType,
  type SubscriptionMessageType,
} from "@/foundation"
import type { ShownBy } from "../messages/chooseRow"

/** Returns the text of a notification. `userName` is the name of the user it is about. */
export const describeNotice = (
  type: MessageType,
  content: MessageContent = {},
  userName = "",
): string => lookUp(TEXTS, type)?.(readValues(content, userName)) ?? ""

/** Returns the id of the user whom a notification is about. */
export const findPersonOf = ({
  senderId,
  refereeId,
  creatorId,
  openerId,
  accountId,
}: MessageContent = {}): string | undefined => {
  // The first id present wins, so the order matters: with a creatorId of "3" and an openerId of
  // "4", the notice is about "3".
  const id = senderId ?? refereeId ?? creatorId ?? openerId ?? accountId
  // The server sends some ids as numbers.
  return id == null ? undefined : String(id)
}

/**
 * Each value gets a fallback, so a template never receives undefined. A missing amount counts as 0
 * in the formatted amount but leaves plainAmount empty.
 */
const readValues = (content: MessageContent, userName: string) => ({
  userName,
  amount: currencyFormat(content.amount ?? 0, content.currency),
  plainAmount: content.amount ?? "",
  amountMbtc: content.amountMbtc ?? "",
  url: content.url ?? "",
  deepLink: content.deepLink ?? "",
  code: content.code ?? "",
  emoji: content.emoji ?? "",
  roomName: content.roomName ?? "",
  roomType: getRoomTypeMessage(content.roomType) || (content.roomType ?? ""),
  planName: content.planName ?? "",
  duration: describeDuration(content.planInterval, content.planIntervalCount),
  endDate: describeDate(content.endDate),
  trialDateEnd: describeDate(content.trialDateEnd),
  subscriptionStartingDate: describeDate(content.subscriptionStartingDate),
  oldPlanName: content.oldPlanName ?? "",
  oldDuration: describeDuration(content.oldPlanInterval, content.oldPlanIntervalCount),
  oldPrice: currencyFormat(content.oldPrice ?? 0, content.oldCurrency),
  newPlanName: content.newPlanName ?? "",
  newDuration: describeDuration(content.newPlanInterval, content.newPlanIntervalCount),
  newPrice: currencyFormat(content.newPrice ?? 0, content.newCurrency),
})

/**
 * Derived from readValues, so a value added there is at once available to the templates.
 */
type Values = ReturnType<typeof readValues>

/**
 * Durations are stated in months: one YEAR reads "12 months" in English, and three times MONTH
 * reads "3 months".
 */
const describeDuration = (interval?: string, count = 0) =>
  common.monthCount({ count: getQuantityMonth(interval, count) })

/**
 * A date that can't be parsed is shown as it came: "2027-13-45" stays as it is, and a missing date
 * stays empty.
 */
const describeDate = (date = "") => (isValid(new Date(date)) ? formatDay(new Date(date)) : date)

/**
 * The Record below needs an entry for each of these types, so a type added to one of the unions
 * fails to compile until it has a text.
 */
type NoticeType = PaymentMessageType | SubscriptionMessageType | ShownBy<"notice">

const TEXTS: Record<NoticeType, (values: Values) => string> = {
  PAYMENT_RECEIPT: notification.paymentReceiptMessage,
  APPOINTMENT_RECEIPT: notification.paymentAppointmentPatientMessage,
  // This template calls its link url, but the address that belongs there is the deepLink.
  PAY_FOR_APPOINTMENT: ({ amount, deepLink }) =>
    notification.paymentAppointmentMessage({ amount, url: deepLink }),
  PRODUCT_RECEIPT: notification.productReceiptMessage,
  REFERRAL_INCOME: notification.paymentReferralMessage,
  TIP_INCOME: notification.paymentTipMessage,
  DONATION_INCOME: notification.paymentDonationMessage,
  // Here the amount appears as the bare number, 1234.5 instead of €1,234.50. The override has to
  // follow the spread, which still carries the formatted amount.
  EMAIL_UPDATE: ({ plainAmount, ...values }) =>
    notification.paymentEmailUpdateMessage({ ...values, amount: plainAmount }),
  // Uses the bare number too, next to the amountMbtc that the spread passes along.
  OPEN_RED_ENVELOPE: ({ plainAmount, ...values }) =>
    notification.paymentRedEnvelopeReceiverMessage({ ...values, amount: plainAmount }),
  SOMEONE_OPEN_RED_ENVELOPE: notification.paymentRedEnvelopeOwnerMessage,
  VERIFICATION: notification.verificationCodeMessage,
  // This one takes the name itself, not an object of values.
  VERIFICATION_FINISHED: ({ userName }) => notification.identityVerificationText(userName),
  SUBSCRIPTION_PLAN_DEACTIVATED: notification.subscriptionPlanDeactivated,
  SUBSCRIPTION_RENEW_REMINDER: notification.subscriptionRenewReminder,
  SUBSCRIPTION_RENEW_FAILED: notification.subscriptionRenewFailed,
  SUBSCRIPTION_PAYMENT_FAILED: notification.subscriptionPaymentFailed,
  SUBSCRIPTION_RENEW_SUCCESS: notification.subscriptionRenewSuccess,
  SUBSCRIPTION_RECEIPT: notification.subscriptionReceipt,
  SUBSCRIPTION_UPDATED: notification.subscriptionUpdated,
  SUBSCRIPTION_CANCELED: notification.subscriptionCanceled,
  TRIAL_PERIOD_END: notification.endTrialPeriod,
  SUBSCRIPTION_INCOME: notification.paymentSubscriptionMessage,
  // The template knows the user as senderName, so the value is renamed on the way.
  REACTION_NOTIFICATION: ({ userName, emoji, roomName }) =>
    notification.reactionNotificationMessage({ senderName: userName, emoji, roomName }),
}
