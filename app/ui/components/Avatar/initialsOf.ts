/** The first letters of the first two words. A name may also begin with an emoji. */
export const initialsOf = (title: string): string => {
  const letters = title.trim().split(/\s/).slice(0, 2).map(firstLetterOf)
  return letters.join(letters.every(isArabic) ? NOT_JOINED : "").toUpperCase()
}

const segments = new Intl.Segmenter()

/** What people see as one: a letter with its accents, an emoji made of several. */
const firstLetterOf = (word: string): string => {
  for (const { segment } of segments.segment(word)) return segment
  return ""
}

/** Its letters are written together, and would make a word. */
const isArabic = (letter: string) => /\p{sc=Arabic}/u.test(letter)

/** Stands between letters without being seen. */
const NOT_JOINED = "\u200C"
