export type Shared = {
  title?: string
  text?: string
  /** A link, or a picture as a `data:` address. */
  url?: string
}

/** Desktop browsers may have no share sheet, and some share sheets don't accept pictures. */
export const canShare = (url?: string): boolean =>
  "share" in navigator &&
  (!url?.startsWith("data:") || Boolean(navigator.canShare?.({ files: [toFile(url)] })))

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

/** Saves a picture, given as a `data:` address, to the downloads. */
export const savePicture = (dataAddress: string): void => {
  const link = document.createElement("a")
  link.href = dataAddress
  link.download = toFile(dataAddress).name
  link.click()
}

/** Synchronous, because the share sheet must be opened directly in the user's tap. */
const toFile = (dataAddress: string): File => {
  const [, type = "", data = ""] = /^data:([^;,]*);base64,(.*)$/s.exec(dataAddress) ?? []
  const bytes = Uint8Array.from(atob(data), (character) => character.charCodeAt(0))
  return new File([bytes], `picture.${type.split("/")[1]}`, { type })
}
