/*
 * Pairs translation keys with English wordings about subscriptions; `{date}` is a placeholder.
 */
import { text } from "@/foundation"

export const messages = {
  headline: text("settings.mySubscriptions.headline", "My subscriptions"),
  until: text("settings.mySubscriptions.until", "Until {date}"),
  suspended: text("settings.mySubscriptions.suspended", "Suspended"),
}
