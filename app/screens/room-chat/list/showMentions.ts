import { Api } from "@/data/services"
import { UtilityTextParser } from "@/ui"

/** Returns the text of a message with names instead of mention tokens, so that it can be copied. */
export const showMentions = (text?: string): string =>
  UtilityTextParser.decode(Api.getInstance().getUsers({})[0]?.snapshot(), undefined, text ?? "")
