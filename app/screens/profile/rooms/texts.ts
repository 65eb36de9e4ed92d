/*
 * Names the rooms section and its publicity switch, in translatable form.
 */
import { text } from "@/foundation"

export const texts = {
  headline: text("member.profile.rooms.headline", "Groups and channels"),
  togglePublicity: text("member.profile.rooms.togglePublicity", "Show to everyone"),
}
