import { reporting } from "@/platform/analytics"
import { runAfter } from "@/platform/appState"
import { isIOS } from "@/platform/device"
import { copyFile, deleteFile, makeTemporaryPath, readFile } from "@/platform/files"

// Both functions must be called within a few seconds after a tap.

/** Saves a file to the device's photos or downloads, depending on the browser. */
export const saveToDevice = async (path: string, name: string): Promise<void> => {
  // Only on iOS does the share sheet offer to save to the photos.
  if (!isIOS || !(await shareFile(path, name))) await download(path, name)
}

/**
 * Opens a file in another application. It must never be opened in a page of this browser, where a
 * malicious file could run scripts as part of the client.
 */
export const openOutside = async (path: string, name: string): Promise<void> => {
  if (!(await shareFile(path, name))) await download(path, name)
}

/** Shows the share sheet. Returns false if the browser can't share this file. */
const shareFile = async (path: string, name: string): Promise<boolean> => {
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

/** Downloads a copy, because the caller may delete the file before the browser has read it. */
const download = async (path: string, name: string) => {
  const copyPath = await makeTemporaryPath(name)
  await copyFile(path, copyPath)
  const link = document.createElement("a")
  link.href = URL.createObjectURL(await readFile(copyPath))
  link.download = name
  link.click()
  runAfter(LONGEST_DOWNLOAD, () => {
    URL.revokeObjectURL(link.href)
    deleteFile(copyPath).catch(reporting("delete a saved file"))
  })
}

const LONGEST_DOWNLOAD = 600_000
