import {
  type Cancellable,
  cancellable,
  deleteFile,
  makeTemporaryPath,
  moveFile,
  readFile,
  writeFile,
} from "@/platform/files"
import { inTurn } from "@/platform/storage"
import { runInWorker } from "./runInWorker"
import type { Preset, TranscodeResult } from "./transcode"
import type { VideoJob } from "./video.worker"

/** Of a sound or video, in milliseconds. */
export const getMediaDuration = async (path: string): Promise<number> =>
  runInWorker(startWorker(), { task: "duration", file: await readFile(path) } satisfies VideoJob)

/** Its first picture as JPEG, in a new temporary file whose path is given. */
export const makeVideoStill = async (path: string): Promise<string> => {
  const job: VideoJob = { task: "still", file: await readFile(path) }
  const picture = await runInWorker<Blob>(startWorker(), job)
  const stillPath = await makeTemporaryPath("still.jpg")
  await writeFile(stillPath, picture)
  return stillPath
}

/** Whether `transcodeVideo` can make an MP4 of it. What it can't keeps its own type and extension. */
export const canTranscode = async (path: string): Promise<boolean> =>
  runInWorker(startWorker(), { task: "check", file: await readFile(path) } satisfies VideoJob)

/**
 * Writes a smaller MP4 to `target`. Where the browser can't make one of that video, nothing is
 * written. `onProgress` gets fractions up to 1.
 */
export const transcodeVideo = ({
  path,
  target,
  preset,
  onProgress,
}: {
  path: string
  target: string
  preset: Preset
  onProgress?: (fraction: number) => void
}): Cancellable<TranscodeResult> =>
  cancellable((signal) =>
    // A phone converts one video at a time.
    inTurn("video", async () => {
      signal.throwIfAborted()
      const madePath = await makeTemporaryPath()
      const file = await readFile(path)
      const job: VideoJob = { task: "transcode", file, target: madePath, preset }
      try {
        const result = await runInWorker<TranscodeResult>(startWorker(), job, {
          signal,
          onProgress,
        })
        signal.throwIfAborted()
        if (result === "Finished") await moveFile(madePath, target)
        return result
      } catch (error) {
        throw signal.aborted ? signal.reason : error
      } finally {
        await deleteFile(madePath)
      }
    }),
  )

const startWorker = () =>
  new Worker(new URL("./video.worker.ts", import.meta.url), { type: "module" })
