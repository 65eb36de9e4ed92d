/*
 * Words the notices for two obstacles that the user has to clear outside the app, after which the
 * account opens by itself.
 */
import { text } from "@/foundation"

export const texts = {
  foreignNetwork: text(
    "auth.obstacle.foreignNetwork",
    "The service can't be reached. This network may want you to sign in to it first. After that, your account opens by itself.",
  ),
  storage: text(
    "auth.obstacle.storage",
    "This device has no space left, or refuses to save. Please free some space. Your account opens as soon as there is room.",
  ),
}
