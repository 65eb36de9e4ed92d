/** Puts the text on the clipboard, if called right in the user's tap. */
export const copyText = (text: string): Promise<void> => navigator.clipboard.writeText(text)
