import { isIOS } from "@/platform/device"
import { readFile } from "@/platform/files"

// Both need the user's tap, at most some seconds ago.

/** Into the device's photos or downloads, whichever the browser reaches. */
export const saveToDevice = async (path: string, name: string): Promise<void> => {
  const file = await namedFile(path, name)
  // Only there does the share sheet offer to save to the photos.
  if (!isIOS || !(await offer(file))) download(file)
}

/**
 * In another application of the user's choice. Never in a page of this browser: that would run as a
 * part of the client, whoever has sent the file.
 */
export const openOutside = async (path: string, name: string): Promise<void> => {
  const file = await namedFile(path, name)
  if (!(await offer(file))) download(file)
}

const namedFile = async (path: string, name: string) => {
  const file = await readFile(path)
  return new File([file], name, { type: file.type })
}

/** Shows the share sheet. False where there is none for such a file. */
const offer = async (file: File): Promise<boolean> => {
  if (!navigator.canShare?.({ files: [file] })) return false
  try {
    await navigator.share({ files: [file] })
  } catch (error) {
    // The user has closed the sheet.
    return (error as Error).name === "AbortError"
  }
  return true
}

const download = (file: File) => {
  const link = document.createElement("a")
  link.href = URL.createObjectURL(file)
  link.download = file.name
  link.click()
  // The browser reads the file after the click, at its leisure.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}
