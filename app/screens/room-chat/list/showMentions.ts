import { Api } from "@/data/services"
import { UtilityTextParser } from "@/ui"

/** A message's text as people read it, to be copied: its mentions are names, not tokens. */
export const showMentions = (text?: string): string =>
  UtilityTextParser.decode(Api.getInstance().getUsers({})[0]?.snapshot(), undefined, text ?? "")
