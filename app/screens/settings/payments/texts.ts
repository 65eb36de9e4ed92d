/*
 * Pairs the translation keys of the payments screen with their English wording, for both the
 * connected and the unconnected state.
 */
import { text } from "@/foundation"

/**
 * The service's refusal is recognised by a literal in payoutAccount.ts, not by
 * activeSubscriptions, so rewording this entry changes only what the user reads.
 */
export const texts = {
  headline: text("settings.paymentSection.headline", "Payments section"),
  connectToStripe: text("settings.paymentSection.connectToStripe", "Connect to Stripe"),
  connectWithStripe: text("settings.paymentSection.connectWithStripe", "Connect with Stripe"),
  reviewData: text("settings.paymentSection.reviewData", "Review data"),
  connectedWithStripe: text(
    "settings.paymentSection.connectedWithStripe",
    "Your Stripe account is connected",
  ),
  disconnectStripeAccount: text(
    "settings.paymentSection.disconnectStripeAccount",
    "Disconnect Stripe Account",
  ),
  activeSubscriptions: text(
    "settings.paymentSection.stripeErrorActiveSubscriptions",
    "Active subscriptions exists",
  ),
}
