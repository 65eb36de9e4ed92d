import { deleteFile, listFolder, mediaDirectory, readFile, writeFile } from "@/platform/files"

/**
 * What other applications hand to the client waits here until it is sent. Anybody can write a link
 * that leads to it, so links hold nothing but the key, which nobody can guess.
 */
const folderOf = (key: string) => `${mediaDirectory}/shared/${key}`

const KEY = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/

export type SharedFile = {
  path: string
  name: string
  /** In bytes. */
  size: number
}

/** Gives the key. */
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
