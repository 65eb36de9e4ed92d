import { namesIn } from "./paths"

type Place = { folder: FileSystemDirectoryHandle; name: string }

/** Finds the folder and the name that a path refers to. The file itself may not exist yet. */
export const locate = async (path: string, { create = false } = {}): Promise<Place> => {
  const names = namesIn(path)
  const name = names.pop()!
  let folder = await navigator.storage.getDirectory()
  for (const step of names) folder = await folder.getDirectoryHandle(step, { create })
  return { folder, name }
}
