import { runAfter } from "@/platform/appState"
import { isIOS } from "@/platform/device"
import { copyFile, deleteFile, makeTemporaryPath, readFile } from "@/platform/files"

// Both need the user's tap, at most some seconds ago.

/** Into the device's photos or downloads, whichever the browser reaches. */
export const saveToDevice = async (path: string, name: string): Promise<void> => {
  // Only there does the share sheet offer to save to the photos.
  if (!isIOS || !(await offer(path, name))) await download(path, name)
}

/**
 * In another application of the user's choice. Never in a page of this browser: that would run as a
 * part of the client, whoever has sent the file.
 */
export const openOutside = async (path: string, name: string): Promise<void> => {
  if (!(await offer(path, name))) await download(path, name)
}

/** Shows the share sheet. False where there is none for such a file. */
const offer = async (path: string, name: string): Promise<boolean> => {
  const content = await readFile(path)
  const files = [new File([content], name, { type: content.type })]
  if (!navigator.canShare?.({ files })) return false
  try {
    await navigator.share({ files })
  } catch (error) {
    // The user has closed the sheet.
    return (error as Error).name === "AbortError"
  }
  return true
}

/** The browser reads the file at its leisure, when the caller may have deleted it: it gets a copy. */
const download = async (path: string, name: string) => {
  const copyPath = await makeTemporaryPath(name)
  await copyFile(path, copyPath)
  const link = document.createElement("a")
  link.href = URL.createObjectURL(await readFile(copyPath))
  link.download = name
  link.click()
  runAfter(LONGEST_DOWNLOAD, () => {
    URL.revokeObjectURL(link.href)
    deleteFile(copyPath).catch(console.warn)
  })
}

const LONGEST_DOWNLOAD = 600_000
