/*
 * Titles the viewer's own profile and words the missing-user warning and the alias action, in
 * translatable form.
 */
import { text } from "@/foundation"

export const texts = {
  headline: text("member.profile.screen.headline", "My profile"),
  emptyWarn: text("member.profile.screen.empty-warn", "There is no particular user"),
  setAlias: text("member.header.setAlias", "Set an alias"),
  onlyYou: text("member.header.onlyYou", "Only you will see the alias"),
}
