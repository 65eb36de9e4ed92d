/** Pairs of blanks and line breaks vanish: nobody searches for them. */
export const cleanSearchText = (text: string): string => text.replace(/ {2}|\r\n|\r|\n/g, "")
