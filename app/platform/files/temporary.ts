import { deleteFile, listFolder } from "./files"
import { mediaDirectory } from "./paths"

const temporaryDirectory = `${mediaDirectory}/temporary`

/** For a new file that lives until it is deleted, at most as long as the session. */
export const makeTemporaryPath = async (name = ""): Promise<string> => {
  folder ??= openFolder()
  return `${(await folder).path}/${crypto.randomUUID()}_${name.replace(/[/\\]/g, "_")}`
}

/** Deletes the files that this page has made so far, once `written` ends. */
export const deleteTemporaryFiles = async (written: Promise<unknown>): Promise<void> => {
  const used = folder
  folder = undefined
  await written
  ;(await used)?.release()
  await deleteLeftovers()
}

/** Deletes what closed pages have left. Other open pages keep theirs. */
export const deleteLeftovers = async (): Promise<void> => {
  for (const left of await listFolder(temporaryDirectory)) {
    const path = `${temporaryDirectory}/${left}`
    await navigator.locks.request(path, { ifAvailable: true }, async (lock) => {
      if (lock) await deleteFile(path).catch(console.warn)
    })
  }
}

type Folder = { path: string; release: () => void }

let folder: Promise<Folder> | undefined

/** While it is in use, the page holds a lock of its name, which ends with the page at the latest. */
const openFolder = (): Promise<Folder> =>
  new Promise((resolve) => {
    const path = `${temporaryDirectory}/${crypto.randomUUID()}`
    navigator.locks.request(path, () => new Promise<void>((release) => resolve({ path, release })))
  })
