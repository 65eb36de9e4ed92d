import { forgetAddress } from "./addresses"
import { locate } from "./locate"
import { readFile } from "./readFile"

/** Works for files and folders. */
export const fileExists = async (path: string): Promise<boolean> =>
  Boolean(await unlessMissing(findEntry(path)))

/** The names of a folder's entries. Empty if the folder doesn't exist. */
export const listFolder = async (path: string): Promise<string[]> => {
  const entry = await unlessMissing(findEntry(path))
  const names: string[] = []
  if (entry && isFolder(entry)) for await (const name of entry.keys()) names.push(name)
  return names
}

/** In bytes. */
export const readFileSize = async (path: string): Promise<number> => (await readFile(path)).size

/** Replaces an existing file, and creates missing folders. */
export const moveFile = async (from: string, to: string): Promise<void> => {
  const source = await locate(from)
  const target = await locate(to, { create: true })
  const file = (await source.folder.getFileHandle(source.name)) as MovableFile
  await file.move(target.folder, target.name).catch(async (error) => {
    if (error.name === "NoModificationAllowedError") throw error
    // Some browsers can't replace an existing file.
    await deleteFile(to)
    await file.move(target.folder, target.name)
  })
  forgetAddress(from)
  forgetAddress(to)
}

/** Deletes a file, or a folder with its content. Missing ones are ignored. */
export const deleteFile = async (path: string): Promise<void> => {
  const place = await unlessMissing(locate(path))
  await unlessMissing(place?.folder.removeEntry(place.name, { recursive: true }))?.catch(
    async (error: Error) => {
      // A file that is being written prevents the deletion of its folder, but not of the other
      // files.
      const names = await listFolder(path)
      await Promise.allSettled(names.map((name) => deleteFile(`${path}/${name}`)))
      throw error
    },
  )
  forgetAddress(path)
}

const findEntry = async (path: string) => {
  const { folder, name } = await locate(path)
  return folder
    .getFileHandle(name)
    .catch((error) =>
      error.name === "TypeMismatchError" ? folder.getDirectoryHandle(name) : Promise.reject(error),
    )
}

const isFolder = (entry: FileSystemHandle): entry is FileSystemDirectoryHandle =>
  entry.kind === "directory"

const unlessMissing = <T>(step: Promise<T> | undefined): Promise<T | undefined> | undefined =>
  step?.catch((error: Error) => {
    if (isMissing(error)) return undefined
    throw error
  })

/** Whether a step has failed because there is no such file. */
export const isMissing = ({ name }: Error): boolean =>
  // The second one means that the path leads through a file as if it were a folder.
  name === "NotFoundError" || name === "TypeMismatchError"

interface MovableFile extends FileSystemFileHandle {
  move: (folder: FileSystemDirectoryHandle, name: string) => Promise<void>
}
