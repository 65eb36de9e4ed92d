/**
 * For a line that begins with the name of who wrote it: runs the way of what was written. By the
 * name, as browsers would decide, the beginning of an answer in another script gets cut off.
 */
export const readingDirection = (line: string, name?: string | null) => {
  const written = name && line.startsWith(name) ? line.slice(name.length) : line
  return { dir: RIGHT_TO_LEFT.test(written) ? "rtl" : "ltr" }
}

/** The first letter decides. */
const RIGHT_TO_LEFT = /^\P{L}*[\p{sc=Arabic}\p{sc=Hebrew}\p{sc=Syriac}\p{sc=Thaana}\p{sc=Nko}]/u
