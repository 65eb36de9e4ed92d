/*
 * Holds the translatable title of the price and the questions asked before an unfinished post is
 * left.
 */
import { text } from "@/foundation"

export const texts = {
  viewingCost: text("paidPostMessage.content.viewingCost", "Viewing cost"),
  cancelPaidPost: text("paidPostMessage.header.cancelPaidPost", "Cancel paid post creation?"),
  cancelSubscriptionPost: text(
    "paidPostMessage.header.cancelSubscriptionPost",
    "Cancel post for subscribers?",
  ),
}
