import { MemoryFile, MemoryFolder } from "./memory"
import { namesIn } from "./paths"

type Place = { folder: FileSystemDirectoryHandle; name: string }

/** Finds the folder and the name that a path refers to. The file itself may not exist yet. */
export const locate = async (path: string, { create = false } = {}): Promise<Place> => {
  const names = namesIn(path)
  const whole = names.join("/")
  if (unwritten.entries.has(whole))
    return { folder: unwritten as unknown as FileSystemDirectoryHandle, name: whole }
  const name = names.pop()!
  let folder = await openRoot()
  for (const step of names) folder = await folder.getDirectoryHandle(step, { create })
  return { folder, name }
}

/** Keeps what a worker has written, if the browser refuses to store it. */
export const keepInMemory = async (path: string, content: Blob): Promise<void> => {
  const { folder, name } = await locate(path, { create: true })
  const file: unknown = await folder.getFileHandle(name, { create: true })
  // Only the worker had no access, for a moment. Without the error, an empty file would remain.
  if (!(file instanceof MemoryFile))
    throw new DOMException("Files can't be written", "UnknownError")
  file.content = content
}

/**
 * Keeps a file that can't be written, because the device has no space left. Until the page is closed,
 * it can be read and deleted like any other.
 */
export const keepUnwritten = async (path: string, content: Blob): Promise<void> => {
  const file = await unwritten.getFileHandle(namesIn(path).join("/"), { create: true })
  file.content = content
}

/** The names of these files are their whole paths. */
const unwritten = new MemoryFolder()

const openRoot = async (): Promise<FileSystemDirectoryHandle> => {
  try {
    return await navigator.storage.getDirectory()
  } catch {
    memory ??= new MemoryFolder()
    return memory as unknown as FileSystemDirectoryHandle
  }
}

let memory: MemoryFolder | undefined
