/*
 * The banner wording that `useChosenPeople` shows before and after inviting.
 */
import { text } from "@/foundation"

export const texts = {
  inviting: text("invitation.sending", "Inviting…"),
  invited: text("invitation.sent", "Invitation sent"),
}
