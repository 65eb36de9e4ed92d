export type Shared = {
  title?: string
  text?: string
  /** A link, or a picture as a `data:` address. */
  url?: string
}

/** Desktop browsers may lack a share sheet. */
export const canShare = (): boolean => "share" in navigator

/**
 * Opens the share sheet. Must be called directly in the user's tap. Also resolves when the user
 * closes the sheet without sharing.
 */
export const share = async ({ title, text, url }: Shared): Promise<void> => {
  const files = url?.startsWith("data:") ? [toFile(url)] : undefined
  try {
    await navigator.share(files ? { title, text, files } : { title, text, url })
  } catch (error) {
    if (!(error instanceof DOMException && error.name === "AbortError")) throw error
  }
}

/**
 * Copies a PNG picture, given as a `data:` address, together with a text. The application in which
 * the user pastes them takes one of the two.
 */
export const copyPicture = (dataAddress: string, text: string): Promise<void> => {
  const picture = toFile(dataAddress)
  const item = { "text/plain": new Blob([text], { type: "text/plain" }), [picture.type]: picture }
  return navigator.clipboard.write([new ClipboardItem(item)])
}

/** Synchronous, because the share sheet must be opened directly in the user's tap. */
const toFile = (dataAddress: string): File => {
  const [, type = "", data = ""] = /^data:([^;,]*);base64,(.*)$/s.exec(dataAddress) ?? []
  const bytes = Uint8Array.from(atob(data), (character) => character.charCodeAt(0))
  return new File([bytes], `picture.${type.split("/")[1]}`, { type })
}
