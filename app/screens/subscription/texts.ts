/*
 * Holds the wording of the subscription screen as functions: each entry joins a translation key
 * with an English text, and a caller passes the values for the names in braces. Amounts of money,
 * durations and dates arrive as finished text from the functions that describe plans and
 * subscriptions, so nothing is formatted here.
 */
import { text } from "@/foundation"

/**
 * The names in braces are a contract with the callers. `subscribeIncomplete` is given the whole
 * result of `describePlan`, so renaming `amount` or `duration` on one side alone would leave the
 * sentence without its value. `percent` adds its own sign and takes a bare number, 25 giving "25%
 * discount", whereas `amount` expects the currency included, "€2.00" giving "€2.00 discount". The
 * browser tests look for parts of these sentences, such as "was cancelled successfully", and fail
 * when those are reworded.
 */
export const texts = {
  headline: text("subscription-options.headline", "Subscription Options"),
  noActivePlan: text("subscription-options.noActivePlan", "No active plan"),
  subscribeInfo: text(
    "subscription-options.subscribeInfo",
    "You are subscribed to {roomName}. Your subscription {planName} is valid until {dateTill} and will be renewed automatically.",
  ),
  subscribeInfoWithCancelled: text(
    "subscription-options.subscribeInfoWithCancelled",
    "Your subscription will be canceled at the end of the billing period on {dateTill}. After this date, you’ll no longer have access to this content.",
  ),
  subscribeIncomplete: text(
    "subscription-options.subscribeIncomplete",
    "Your request for the subscription {amount}/{duration} is currently being processed.",
  ),
  subscribeInfoWithRenew: text(
    "subscription-options.subscribeInfoWithRenew",
    "You have changed your subscription plan from {oldDuration} {oldPlanName} at {oldAmount} to {newDuration} {newPlanName} at {newAmount}. Once you end your current subscription to {oldPlanName}, your new subscription will begin and will be reflected on your billing statement.",
  ),
  subscribeSuspended: text(
    "subscription-options.subscribeSuspended",
    "The automatic payment of your subscription to {roomName} has failed.",
  ),
  paySubscription: text("subscription-options.paySubscription", "Pay subscription"),
  updatePaymentInfo: text("subscription-options.updatePaymentInfo", "Update payment info"),
  cancelSubscription: text("subscription-options.cancelSubscription", "Cancel subscription"),
  changeSubscriptionTitle: text("subscription-options.changeSubscriptionTitle", "Confirm changes"),
  changeSubscriptionDescription: text(
    "subscription-options.changeSubscriptionDescription",
    "Do you want to modify your subscription to {planName} {amount}/{duration}? Your new subscription will begin and you will be charged when your current subscription expires on {dateTill}",
  ),
  cancelSubscriptionTitle: text(
    "subscription-options.cancelSubscriptionTitle",
    "Are you sure you want to cancel your current plan?",
  ),
  cancelSubscriptionDescription: text(
    "subscription-options.cancelSubscriptionDescription",
    "If you cancel the subscription, you’ll lose access to the content after the end of the billing period on {dateEnd}.",
  ),
  successCancelSubscription: text(
    "subscription-options.successCancelSubscription",
    "Your subscription was cancelled successfully.",
  ),
  percent: text("subscription-options.percent", "{amount}% discount"),
  amount: text("subscription-options.amount", "{amount} discount"),
  offerUntil: text("subscription-options.offerUntil", "Offer valid until {date}"),
  begin: text("subscription-options.plan.begin", "Begins {date}"),
  activeUntil: text("subscription-options.plan.activeUntil", "Active until {date}"),
}
