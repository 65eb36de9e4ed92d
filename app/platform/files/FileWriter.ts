import { deleteFile, moveFile } from "./files"
import { keepInMemory } from "./locate"
import { makeTemporaryPath } from "./temporary"
import type { WriterTask } from "./writer.worker"

/** A file that is being written. It appears at its path when it is complete. */
export type FileWriter = {
  write: (bytes: Uint8Array<ArrayBuffer>) => Promise<void>
  finish: () => Promise<void>
  /** Deletes what has been written so far. */
  discard: () => Promise<void>
}

export const createFile = async (path: string): Promise<FileWriter> => {
  const file = ++lastFile
  const temporaryPath = await makeTemporaryPath()
  await ask({ task: "open", file, path: temporaryPath })
  let position = 0
  return {
    write: async (bytes) => {
      // The buffer is transferred to the worker, so send a copy: the caller may still use its own.
      const own = bytes.slice()
      const start = position
      position += own.length
      await ask({ task: "write", file, bytes: own, position: start }, [own.buffer])
    },
    finish: async () => {
      const content = await ask({ task: "close", file })
      if (content) await keepInMemory(temporaryPath, content)
      await moveFile(temporaryPath, path)
    },
    discard: async () => {
      await ask({ task: "close", file })
      await deleteFile(temporaryPath)
    },
  }
}

let lastFile = 0
let lastId = 0
let worker: Worker | undefined
const waiting = new Map<
  number,
  { resolve: (content?: Blob) => void; reject: (error: Error) => void }
>()

const ask = (request: WriterTask, transfer: Transferable[] = []) =>
  new Promise<Blob | undefined>((resolve, reject) => {
    worker ??= startWorker()
    const id = ++lastId
    waiting.set(id, { resolve, reject })
    worker.postMessage({ ...request, id }, transfer)
  })

const startWorker = () => {
  const started = new Worker(new URL("./writer.worker.ts", import.meta.url), { type: "module" })
  started.addEventListener("message", ({ data: { id, error, content } }) => {
    const request = waiting.get(id)
    waiting.delete(id)
    if (error) request?.reject(error)
    else request?.resolve(content)
  })
  // The worker's code didn't load. Reject all pending requests; the next one starts a new worker.
  started.addEventListener("error", () => {
    worker = undefined
    for (const { reject } of waiting.values()) reject(new Error("Files can't be written"))
    waiting.clear()
  })
  return started
}
