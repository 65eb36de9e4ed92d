/** The first letters of the first two words. A name may also begin with an emoji. */
export const initialsOf = (title: string): string =>
  title.trim().split(/\s/).slice(0, 2).map(firstLetterOf).join("").toUpperCase()

const letters = new Intl.Segmenter()

/** What people see as one: a letter with its accents, an emoji made of several. */
const firstLetterOf = (word: string): string => {
  for (const { segment } of letters.segment(word)) return segment
  return ""
}
