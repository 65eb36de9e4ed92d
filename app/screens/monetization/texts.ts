/*
 * Provides the wording for a room's paid features, as functions made by text from a key and an
 * English wording.
 */
import { text } from "@/foundation"

/**
 * paidLikesAndDonations and subscription contain {currency} and {supportEmail}, which the caller
 * has to supply, while the other entries take no values. The range of 1 to 999 for subscriptions
 * is the one planSchema enforces for a plan's price, so the two must change together.
 */
export const texts = {
  paidProducts: text(
    "monetizationRoom.content.paidProducts",
    "You will be able to sell products and publish paid posts",
  ),
  paidLikesAndDonations: text(
    "monetizationRoom.content.paidLikesAndDonations",
    "If your followers are really loving your content, they can support you by tipping you to your channel or directly on your post any amount between {currency}1 and {currency}999. To enable larger tips, please contact us at {supportEmail}",
  ),
  subscription: text(
    "monetizationRoom.content.subscription",
    "Offer monthly subscriptions costing anywhere from {currency}1 to {currency}999. To enable a higher subscription price, please contact us at {supportEmail}",
  ),
  donationPersonalMessage: text(
    "monetizationRoom.content.donationPersonalMessage",
    "Your personal message to donors (optional)",
  ),
  editDonationMessage: text(
    "monetization.change-donation-message.header.headline",
    "Your personal message to donors",
  ),
  setSubscriptionPrice: text(
    "monetizationRoom.content.setSubscriptionPrice",
    "Set your subscription price",
  ),
  addOption: text("monetizationRoom.content.addOption", "Add option"),
}
