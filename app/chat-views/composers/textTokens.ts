import { USER_MENTION_REGEXP, USER_PATIENT_REGEXP } from "@/foundation"

/** A stored text in pieces: the tokens that name people, and the plain texts between them. */
export const splitTokens = (stored: string): Piece[] => {
  let end = 0
  const pieces = Array.from(stored.matchAll(TOKENS), ({ 0: token, index }) => {
    const before = stored.slice(end, index)
    end = index + token.length
    return [{ text: before }, { text: token, isToken: true }]
  }).flat()
  return [...pieces, { text: stored.slice(end) }].filter(({ text }) => text !== "")
}

type Piece = { text: string; isToken?: boolean }

/** How much is stored before a place in the shown text. A name counts as a whole. */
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

/** The word that ends at a place in the stored text. Only blanks part words. */
export const wordBefore = (stored: string, place = stored.length): string =>
  stored.slice(0, place).split(" ").at(-1) ?? ""

const TOKENS = new RegExp(`${USER_MENTION_REGEXP.source}|${USER_PATIENT_REGEXP.source}`, "gi")
