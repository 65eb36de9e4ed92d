/*
 * Words the follower count by plural form: 5 gives "5 subscribers".
 */
import { text } from "@/foundation"

export const texts = {
  followers: text(
    "member.profile.promo.subscribers",
    "{count, plural, zero {no subscribers} one {# subscriber} other {# subscribers}}",
  ),
}
