import { readFile } from "@/platform/files"
import { inTurn } from "@/platform/storage"
import type { ImageJob } from "./image.worker"
import { runInWorker } from "./runInWorker"

/** As JPEG, upright. `quality` is between 0 and 1; a narrower picture keeps its width. */
export const encodeImage = (
  path: string,
  { quality, maxWidth }: { quality: number; maxWidth: number },
): Promise<Blob> =>
  // Several large photos at once are more than a phone's memory holds.
  inTurn("photo", async () => {
    const job: ImageJob = { file: await readFile(path), quality, maxWidth }
    const worker = new Worker(new URL("./image.worker.ts", import.meta.url), { type: "module" })
    return runInWorker<Blob>(worker, job)
  })
