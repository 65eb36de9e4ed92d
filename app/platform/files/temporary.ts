import { reporting } from "@/platform/analytics"
import { deleteFile, listFolder } from "./files"
import { mediaDirectory } from "./paths"

const temporaryDirectory = `${mediaDirectory}/temporary`

/** The path for a new temporary file. It is deleted at the end of the session at the latest. */
export const makeTemporaryPath = async (name = ""): Promise<string> => {
  folder ??= openFolder()
  return `${(await folder).path}/${crypto.randomUUID()}_${name.replace(/[/\\]/g, "_")}`
}

/**
 * Waits for pending writes (`written`), then deletes the files that this page has created so far.
 */
export const deleteTemporaryFiles = async (written: Promise<unknown>): Promise<void> => {
  const used = folder
  folder = undefined
  await written
  ;(await used)?.release()
  await deleteLeftovers()
}

/** Deletes the temporary files of closed pages, but not those of other open pages. */
export const deleteLeftovers = async (): Promise<void> => {
  for (const left of await listFolder(temporaryDirectory)) {
    const path = `${temporaryDirectory}/${left}`
    await navigator.locks.request(path, { ifAvailable: true }, async (lock) => {
      if (lock) await deleteFile(path).catch(reporting("delete the files of a closed page"))
    })
  }
}

type Folder = { path: string; release: () => void }

let folder: Promise<Folder> | undefined

/**
 * The page holds a lock with the folder's name, so that other pages can tell whether it is in use.
 * The lock ends with the page at the latest.
 */
const openFolder = (): Promise<Folder> =>
  new Promise((resolve, reject) => {
    const path = `${temporaryDirectory}/${crypto.randomUUID()}`
    const hold = () => new Promise<void>((release) => resolve({ path, release }))
    navigator.locks.request(path, hold).catch((error) => {
      // The browser refuses locks, for example while the page is being closed.
      folder = undefined
      reject(error)
    })
  })
