/** Removes line breaks and double spaces, which would prevent matches. */
export const cleanSearchText = (text: string): string => text.replace(/ {2}|\r\n|\r|\n/g, "")
