import { MENTIONS } from "@/foundation"

/** Splits a stored text into the tokens that mention people and the plain text between them. */
export const splitTokens = (stored: string): Piece[] => {
  let end = 0
  const pieces = Array.from(stored.matchAll(MENTIONS), ({ 0: token, index }) => {
    const before = stored.slice(end, index)
    end = index + token.length
    return [{ text: before }, { text: token, isToken: true }]
  }).flat()
  return [...pieces, { text: stored.slice(end) }].filter(({ text }) => text !== "")
}

type Piece = { text: string; isToken?: boolean }

/**
 * Converts a position in the displayed text to the stored text. A position inside a name becomes
 * the end of its token.
 */
export const storedLengthBefore = (
  stored: string,
  place: number,
  show: (stored: string) => string,
): number => {
  let [shownLength, storedLength] = [0, 0]
  for (const { text, isToken } of splitTokens(stored)) {
    if (shownLength >= place) break
    const { length } = isToken ? show(text) : text
    storedLength += isToken ? text.length : Math.min(length, place - shownLength)
    shownLength += length
  }
  return storedLength
}

/** Returns the word that ends at a position in the stored text. Only spaces separate words. */
export const wordBefore = (stored: string, place = stored.length): string =>
  stored.slice(0, place).split(" ").at(-1) ?? ""
