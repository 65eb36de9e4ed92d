import { deleteFile, listFolder, mediaDirectory, readFile, writeFile } from "@/platform/files"

/**
 * The folder of a file that another application has shared with the client, until it is sent.
 * Anyone can create a link that opens such a file, so links only contain a key that can't be
 * guessed.
 */
const folderOf = (key: string) => `${mediaDirectory}/shared/${key}`

const KEY = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/

export type SharedFile = {
  path: string
  name: string
  /** In bytes. */
  size: number
}

/** Stores the file and returns its key. */
export const keepSharedFile = async (file: File): Promise<string> => {
  const key = crypto.randomUUID()
  await writeFile(`${folderOf(key)}/${encodeURIComponent(file.name)}`, file)
  return key
}

export const findSharedFile = async (key: string): Promise<SharedFile | undefined> => {
  if (!KEY.test(key)) return undefined
  const [name] = await listFolder(folderOf(key))
  if (name === undefined) return undefined
  const path = `${folderOf(key)}/${encodeURIComponent(name)}`
  return { path, name, size: (await readFile(path)).size }
}

export const deleteSharedFile = async (key: string): Promise<void> => {
  if (KEY.test(key)) await deleteFile(folderOf(key))
}
