import { sleep } from "@/foundation"
import { deleteFile, deleteTemporaryFiles, listFolder, mediaDirectory } from "@/platform/files"

/** What writes files right now. */
const works = new Set<Promise<unknown>>()
let isClearing = false

/** Whatever writes files runs within this, so that none appears after all were deleted. */
export const whileFilesStay = async <Result>(work: () => Promise<Result>): Promise<Result> => {
  if (isClearing) throw new Error("canceled")
  const running = work()
  works.add(running)
  try {
    return await running
  } finally {
    works.delete(running)
  }
}

/** Long enough for all but the largest files. What ends later clears away after itself. */
const TIME_TO_END = 5000

/** Resolves once nothing writes any more of what was being written at the call. */
const whenWritten = () => Promise.race([Promise.allSettled(works), sleep(TIME_TO_END)])

/** Decrypted pictures and the like must not stay on the disk after the session. */
export const clearTemporaryFiles = (): Promise<void> => deleteTemporaryFiles(whenWritten())

/** Deletes the files of all but the given accounts, once nothing writes any more. */
export const clearFiles = async (keptAccounts: readonly string[]): Promise<void> => {
  isClearing = true
  try {
    await whenWritten()
    const folders = await listFolder(mediaDirectory)
    const deleted = folders.filter((name) => !keptAccounts.includes(name))
    await Promise.all(deleted.map((name) => deleteFile(`${mediaDirectory}/${name}`)))
  } finally {
    isClearing = false
  }
}
