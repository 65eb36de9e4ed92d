import { deleteFile } from "@/platform/files"

/** Lies beside the encrypted copy of a file and says of which. */
export const noteOf = (path: string): string => `${path}.note`

export const deleteCopy = async (path: string): Promise<void> => {
  await deleteFile(noteOf(path))
  await deleteFile(path)
}
