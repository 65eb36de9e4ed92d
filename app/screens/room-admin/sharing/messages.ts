/*
 * Notices for an invitation in progress and one sent, as functions.
 */
import { text } from "@/foundation"

export const messages = {
  inviting: text("invitation.sending", "Inviting…"),
  invited: text("invitation.sent", "Invitation sent"),
}
