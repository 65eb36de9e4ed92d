import { readFile } from "@/platform/files"
import { inTurn } from "@/platform/storage"
import type { Area, ImageJob } from "./image.worker"
import { runInWorker } from "./runInWorker"

/**
 * As JPEG, upright. `quality` is between 0 and 1; a narrower picture keeps its width. With an
 * `area`, only that part of the picture.
 */
export const encodeImage = (
  path: string,
  { quality, maxWidth, area }: { quality: number; maxWidth: number; area?: Area },
): Promise<Blob> =>
  // Several large photos at once are more than a phone's memory holds.
  inTurn("photo", async () => {
    const job: ImageJob = { file: await readFile(path), quality, maxWidth, area }
    const worker = new Worker(new URL("./image.worker.ts", import.meta.url), { type: "module" })
    return runInWorker<Blob>(worker, job)
  })
