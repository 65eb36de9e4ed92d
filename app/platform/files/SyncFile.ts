import { locate } from "./locate"

/** Writes a file synchronously. This works in workers only, but some browsers have no other way. */
export type SyncFile = {
  write: (bytes: Uint8Array, position: number) => void
  /**
   * Makes the file available to others. Returns the content if the browser refuses to store files.
   * The page then has to call `keepInMemory`.
   */
  close: () => Promise<Blob | undefined>
}

export const openSyncFile = async (path: string): Promise<SyncFile> => {
  const { folder, name } = await locate(path, { create: true })
  const file = (await folder.getFileHandle(name, { create: true })) as FileHandleInWorker
  const access = await file.createSyncAccessHandle()
  return {
    write: (bytes, position) => {
      if (access.write(bytes, { at: position }) < bytes.length) {
        throw new DOMException("The device has no space left", "QuotaExceededError")
      }
    },
    close: async () => (await access.close()) ?? undefined,
  }
}

interface FileHandleInWorker extends FileSystemFileHandle {
  createSyncAccessHandle: () => Promise<{
    write: (bytes: Uint8Array, options: { at: number }) => number
    /** Returns a promise in older browsers, and the content if it is in memory. */
    close: () => void | Promise<void> | Blob
  }>
}
