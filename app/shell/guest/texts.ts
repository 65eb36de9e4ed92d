/*
 * Contains the wording of `GuestModal`: the headline, which also names the dialog for screen
 * readers, three advantages and the button label, which is shown in capitals.
 */
import { text } from "@/foundation"

export const texts = {
  registerInPelno: text(
    "guest.modal.registerInPelno",
    "Register in Pelno and the following will be available",
  ),
  allActivities: text(
    "guest.modal.allActivities",
    "All activities in the group: Message, Reaction, Purchase",
  ),
  ownRooms: text("guest.modal.ownRooms", "Create your own Groups and Channels"),
  earn: text(
    "guest.modal.earn",
    "Earn on paid publications, subscriptions, tips, and product sales",
  ),
  register: text("guest.modal.register", "Register"),
}
