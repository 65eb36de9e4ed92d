/** Returns the first letter or emoji of the first two words. */
export const initialsOf = (title: string): string => {
  const letters = title.trim().split(/\s/).slice(0, 2).map(firstLetterOf)
  return letters.join(letters.every(isArabic) ? NOT_JOINED : "").toUpperCase()
}

const segments = new Intl.Segmenter()

/**
 * Returns the first grapheme, because accented letters and emojis can consist of several
 * characters.
 */
const firstLetterOf = (word: string): string => {
  // The segmenter is slow, and most names don't need it.
  if (/^[!-~]([!-~]|$)/.test(word)) return word[0]!
  for (const { segment } of segments.segment(word)) return segment
  return ""
}

/** Arabic letters side by side would be joined and read as a word. */
const isArabic = (letter: string) => /\p{sc=Arabic}/u.test(letter)

/** Zero-width non-joiner: keeps letters apart without a visible gap. */
const NOT_JOINED = "\u200C"
