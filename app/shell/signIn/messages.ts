/*
 * Holds the texts for two obstacles to opening the account: a network that wants its own sign-in,
 * and a device that can't save.
 */
import { text } from "@/foundation"

export const messages = {
  foreignNetwork: text(
    "auth.obstacle.foreignNetwork",
    "This network may want you to sign in to it first. Your account opens as soon as it can be reached.",
  ),
  storage: text(
    "auth.obstacle.storage",
    "This device has no space left, or refuses to save. Please free some space. Your account opens as soon as there is room.",
  ),
}
