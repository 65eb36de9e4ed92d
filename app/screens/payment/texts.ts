/*
 * Holds the wording of the payment screens as functions that take the values for the placeholders
 * and return the finished sentence. Because they are called only when a text is needed, tables
 * such as WALLET_LABELS and CONSISTENT_PAYMENT_TYPE can store the functions themselves.
 * describePlanCharges and describeSuccess build longer messages by joining several of these texts.
 */
import { text } from "@/foundation"

/**
 * The names in braces must match the keys that the callers pass, so rename them in both places.
 * Amounts and dates arrive already formatted, with the currency in them, so a text must not add
 * its own symbol. The freeDays text chooses its form by count: 1 gives "The first day is free."
 * and 7 gives "The first 7 days are free." It is joined to chargedLater with a space, so both have
 * to stay complete sentences. A count of 0 would read "The first 0 days are free.", which is why
 * describePlanCharges leaves the text out then. The tests of planCharges and purchase compare
 * whole English sentences.
 */
export const texts = {
  success: text(
    "payment.content.success",
    "Pat yourself on the back! You just supported an independent creator {userName}. Your {type} was successfully sent.",
  ),
  successPost: text(
    "payment.content.successPost",
    "Thanks! You just supported an independent creator {userName}. The post is now unlocked.",
  ),
  subscribed: text("payment.content.subscribed", "You have successfully subscribed to {roomName}."),
  successSubscription: text(
    "payment.content.successSubscription",
    "Your request to subscribe to {roomName} has been successfully sent and will be processed soon.",
  ),
  successResumed: text(
    "payment.content.successResumed",
    "Your subscription to {roomName} will be renewed again.",
  ),
  subscriptionChanged: text(
    "subscription-options.subscriptionChanged",
    "Your subscription plan has been changed successfully.",
  ),
  changingPaymentInformation: text(
    "subscription-options.changingPaymentInformation",
    "Your request to change the payment information for your subscription to {roomName} has been successfully sent and will be processed soon.",
  ),
  successAppointment: text(
    "payment.content.successAppointment",
    "Thanks! Your payment for Appointment of {amount} was successfully sent.",
  ),
  successProduct: text(
    "payment.content.successProduct",
    "Thanks! Your payment of {amount} was processed. {seller} will be in touch soon!",
  ),
  failure: text("payment.content.failure", "Your {type} could not be processed. {stripeError}"),
  subscription: text("payment.content.subscription", "subscription"),
  subscribe: text("payment.content.subscribe", "Subscribe"),
  freeDays: text(
    "payment.content.freeDays",
    "{count, plural, one {The first day is free.} other {The first # days are free.}}",
  ),
  chargedNow: text("payment.content.chargedNow", "Today: {now}. Next payment: {amount} on {date}."),
  chargedLater: text(
    "payment.content.chargedLater",
    "Nothing to pay today. Next payment: {amount} on {date}.",
  ),
  messageGone: text(
    "payment.content.messageGone",
    "This message was deleted or moved, so you can't pay for it any more.",
  ),
  appointmentGone: text(
    "payment.content.appointmentGone",
    "This appointment was deleted, so you can't pay for it any more.",
  ),
  appointmentRoomGone: text(
    "payment.content.appointmentRoomGone",
    "You no longer have access to the chat of this appointment, so you can't pay for it. If you have blocked the other person, unblock them first.",
  ),
  pay: text("payment.content.pay", "Pay"),
  priceChanged: text("payment.content.priceChanged", "The price is now {amount}."),
  formHeaderTip: text("payment.content.response.formHeaderTip", "Tip to {name}."),
  formHeaderDonation: text("payment.content.response.formHeaderDonation", "Donation to {name}."),
  formHeaderProduct: text("payment.content.response.formHeaderProduct", "Product to {name}."),
  formHeaderPayPerPost: text(
    "payment.content.response.formHeaderPayPerPost",
    "Pay Per Post to {name}.",
  ),
  formHeaderSubscriptionPost: text(
    "payment.content.response.formHeaderSubscriptionPost",
    "Subscription post to {name}.",
  ),
  formHeaderAppointmentInvite: text(
    "payment.content.response.formHeaderAppointmentInvite",
    "Appointment invite to {name}.",
  ),
}
