/*
 * Holds the texts of the subscriptions' list and its rows; the caller of `until` fills in
 * `{date}`.
 */
import { text } from "@/foundation"

export const texts = {
  headline: text("settings.mySubscriptions.headline", "My subscriptions"),
  empty: text("settings.mySubscriptions.empty", "No subscriptions yet"),
  until: text("settings.mySubscriptions.until", "Until {date}"),
  suspended: text("settings.mySubscriptions.suspended", "Suspended"),
}
