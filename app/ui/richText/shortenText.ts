import { MENTIONS } from "@/foundation"

/** A short text with hundreds of line breaks would be very high, too. Lists have fewer lines. */
const MAX_LINES = 100
const SHOWN_LINES = 15

/**
 * Shortens a text at a space, or at the limit if the last space is too early, as in Chinese. Tokens
 * for names are never cut.
 */
export const shortenText = (wholeText: string, maxLength: number): string => {
  const lines = wholeText.split("\n")
  const text =
    lines.length > MAX_LINES ? lines.slice(0, SHOWN_LINES).join("\n").trimEnd() : wholeText
  if (text.length <= maxLength) return text
  const limit = Math.floor(maxLength)
  const blank = text.lastIndexOf(" ", limit - 1)
  const end = blank > limit / 2 ? blank : isWithinCharacter(text, limit) ? limit - 1 : limit
  const token = Array.from(text.matchAll(MENTIONS)).find(
    ({ 0: found, index }) => index < end && end < index + found.length,
  )
  if (!token) return text.slice(0, end)
  return text.slice(0, token.index).trimEnd() || token[0]
}

const isWithinCharacter = (text: string, index: number) =>
  (text.codePointAt(index - 1) ?? 0) > 0xffff
