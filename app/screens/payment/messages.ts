/*
 * Collects the wording for the outcome of a payment, for a changed price and for headings that
 * name the receiver. An entry pairs a key with its English text. Words in braces are placeholders,
 * so a caller has to supply values under the same names.
 */
import { text } from "@/foundation"

/**
 * With "Ann Lee" as `userName` and "tip" as `type`, `success` ends in "creator Ann Lee. Your tip
 * was successfully sent." The browser tests look for parts of these English texts.
 */
export const messages = {
  success: text(
    "payment.content.success",
    "Pat yourself on the back! You just supported an independent creator {userName}. Your {type} was successfully sent.",
  ),
  successSubscription: text(
    "payment.content.successSubscription",
    "You have successfully subscribed to {roomName}",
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
