import { deleteFile, listFolder } from "../files/files"
import { locate } from "../files/locate"
import { mediaDirectory } from "../files/paths"

/** Files that another application has shared with the client, until the share screen closes. */
const directory = `${mediaDirectory}/shared`

/**
 * Each file has a folder of its own, because several can have the same name. Anyone can create a link
 * that opens a shared file, so links only contain a key that can't be guessed.
 */
const folderOf = (key: string) => `${directory}/${key}`

/** The time of the share, which all its files have in common, and a random id. */
const KEY = /^(\d+)-[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/

/**
 * Stores the file and returns its key. Works in the service worker, which can't start the worker that
 * writes all other files.
 */
export const keepSharedFile = async (file: File, sharedAt: number): Promise<string> => {
  const key = `${sharedAt}-${crypto.randomUUID()}`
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
 * Deletes all but the files of the last few shares, which a share screen may still show, in any tab.
 * Other websites can share files, too, and must not fill the device.
 */
export const deleteOldSharedFiles = async (): Promise<void> => {
  const keys = await listFolder(directory)
  const timeOf = (key: string) => Number(KEY.exec(key)?.[1] ?? 0)
  const latest = [...new Set(keys.map(timeOf))].sort((a, b) => b - a).slice(0, KEPT_SHARES)
  for (const key of keys) if (!latest.includes(timeOf(key))) await deleteFile(folderOf(key))
}

const KEPT_SHARES = 3

/** Deletes all shared files. */
export const deleteSharedFiles = (): Promise<void> => deleteFile(directory)
