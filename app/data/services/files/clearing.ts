import { sleep } from "@/foundation"
import { deleteFile, deleteTemporaryFiles, mediaDirectory } from "@/platform/files"

/** The running operations that write files. */
const works = new Set<Promise<unknown>>()
let isClearing = false

/**
 * Every operation that writes files runs inside this function, so that no file is written after
 * `clearFiles` has deleted them all.
 */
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

/** In ms. Operations that take longer delete their files themselves. */
const TIME_TO_END = 5000

/** Waits for the operations that are writing files now. */
export const whenWritten = () => Promise.race([Promise.allSettled(works), sleep(TIME_TO_END)])

/** Decrypted files must not stay on the disk after the session. */
export const clearTemporaryFiles = (): Promise<void> => deleteTemporaryFiles(whenWritten())

/** Waits until no operation writes files, then deletes all files. */
export const clearFiles = async (): Promise<void> => {
  isClearing = true
  try {
    await whenWritten()
    await deleteFile(mediaDirectory)
  } finally {
    isClearing = false
  }
}
