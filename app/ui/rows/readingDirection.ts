/**
 * Returns the text direction for a line that starts with the author's name. Browsers would decide
 * by the name, which could cut off the beginning of a message in another script.
 */
export const readingDirection = (line: string, name?: string | null) => {
  const messageText = name && line.startsWith(name) ? line.slice(name.length) : line
  return { dir: RIGHT_TO_LEFT.test(messageText) ? "rtl" : "ltr" }
}

/** Only the first letter counts. */
const RIGHT_TO_LEFT = /^\P{L}*[\p{sc=Arabic}\p{sc=Hebrew}\p{sc=Syriac}\p{sc=Thaana}\p{sc=Nko}]/u
