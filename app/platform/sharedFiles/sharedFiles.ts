import { deleteFile, listFolder } from "../files/files"
import { locate } from "../files/locate"
import { mediaDirectory } from "../files/paths"
import { readFile } from "../files/readFile"

/** Files that another application has shared with the client, until the share screen closes. */
const directory = `${mediaDirectory}/shared`

/**
 * Each file has a folder of its own, because several can have the same name. Anyone can create a link
 * that opens a shared file, so links only contain a key that can't be guessed.
 */
const folderOf = (key: string) => `${directory}/${key}`

const KEY = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/

/**
 * Stores the file and returns its key. Works in the service worker, which can't start the worker that
 * writes all other files.
 */
export const keepSharedFile = async (file: File): Promise<string> => {
  const key = crypto.randomUUID()
  const path = `${folderOf(key)}/${encodeURIComponent(file.name || "file")}`
  const { folder, name } = await locate(path, { create: true })
  const stored = await folder.getFileHandle(name, { create: true })
  await file.stream().pipeTo(await stored.createWritable())
  return key
}

/** The caller deletes the file. Returns undefined if there is none. */
export const findSharedFile = async (
  key: string,
): Promise<{ path: string; name: string } | undefined> => {
  if (!KEY.test(key)) return undefined
  const [name] = await listFolder(folderOf(key))
  return name === undefined
    ? undefined
    : { path: `${folderOf(key)}/${encodeURIComponent(name)}`, name }
}

/**
 * Deletes files that no share screen has used, for instance because the user didn't sign in. Newer ones
 * stay: a share screen may still show them, in any tab.
 */
export const deleteOldSharedFiles = async (): Promise<void> => {
  for (const key of await listFolder(directory)) {
    const found = await findSharedFile(key)
    const isUsed = found && Date.now() - (await readFile(found.path)).lastModified < LONGEST_USE
    if (!isUsed) await deleteFile(folderOf(key))
  }
}

/** In ms: a week. */
const LONGEST_USE = 7 * 24 * 3600 * 1000
