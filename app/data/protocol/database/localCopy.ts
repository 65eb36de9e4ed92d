import { deleteFile } from "@/platform/files"

/** The path of the note next to an encrypted copy. It says which file was copied. */
export const noteOf = (path: string): string => `${path}.note`

export const deleteCopy = async (path: string): Promise<void> => {
  await deleteFile(noteOf(path))
  await deleteFile(path)
}
