import { locate } from "./locate"

/** Doesn't load the content: the bytes stay on the disk until they are read. */
export const readFile = async (path: string): Promise<File> => {
  const { folder, name } = await locate(path)
  return (await folder.getFileHandle(name)).getFile()
}
