import { openSyncFile, type SyncFile } from "./SyncFile"

/** The page's requests. `file` is a number that the page has assigned to the file. */
export type WriterTask =
  | { task: "open"; file: number; path: string }
  | { task: "write"; file: number; bytes: Uint8Array; position: number }
  | { task: "close"; file: number }

const files = new Map<number, SyncFile>()

/** Returns the content of a closed file if the page has to keep it. */
const run = async (request: WriterTask): Promise<Blob | undefined> => {
  if (request.task === "open") {
    files.set(request.file, await openSyncFile(request.path))
  } else if (request.task === "write") {
    files.get(request.file)?.write(request.bytes, request.position)
  } else {
    const file = files.get(request.file)
    files.delete(request.file)
    return file?.close()
  }
}

addEventListener("message", ({ data }: MessageEvent<WriterTask & { id: number }>) => {
  run(data).then(
    (content) => postMessage({ id: data.id, content }),
    (error: Error) => postMessage({ id: data.id, error }),
  )
})
