/** Copies the text to the clipboard. Must be called directly in the user's tap. */
export const copyText = (text: string): Promise<void> => navigator.clipboard.writeText(text)
