import { readFile } from "@/platform/files"
import { inTurn } from "@/platform/storage"
import type { Area, ImageJob } from "./image.worker"
import { runInWorker } from "./runInWorker"

/**
 * Converts a picture to an upright JPEG. `quality` is between 0 and 1. Pictures narrower than
 * `maxWidth` aren't enlarged. With an `area`, only that part of the picture is used.
 */
export const encodeImage = (
  path: string,
  { quality, maxWidth, area }: { quality: number; maxWidth: number; area?: Area },
): Promise<Blob> =>
  // One at a time, because several large photos would exceed a phone's memory.
  inTurn("photo", async () => {
    const job: ImageJob = { file: await readFile(path), quality, maxWidth, area }
    const worker = new Worker(new URL("./image.worker.ts", import.meta.url), { type: "module" })
    return runInWorker<Blob>(worker, job)
  })
