import { readFile } from "@/platform/files"
import { inTurn } from "@/platform/storage"
import type { Area, ImageJob } from "./image.worker"
import { runInWorker } from "./runInWorker"

type Options = { quality: number; maxWidth: number; area?: Area }

/**
 * Converts a picture to an upright JPEG. `quality` is between 0 and 1. Pictures narrower than
 * `maxWidth` aren't enlarged. With an `area`, only that part of the picture is used. Transparent
 * parts become white.
 */
export const encodeImage = (path: string, options: Options): Promise<Blob> =>
  run(path, options) as Promise<Blob>

/** Like `encodeImage`, but returns nothing if the picture has transparent parts. */
export const encodeOpaqueImage = (path: string, options: Options): Promise<Blob | undefined> =>
  run(path, { ...options, onlyOpaque: true })

const run = (path: string, options: Omit<ImageJob, "file">): Promise<Blob | undefined> =>
  // One at a time, because several large photos would exceed a phone's memory.
  inTurn("photo", async () => {
    const job: ImageJob = { file: await readFile(path), ...options }
    const worker = new Worker(new URL("./image.worker.ts", import.meta.url), { type: "module" })
    return runInWorker<Blob | undefined>(worker, job)
  })
