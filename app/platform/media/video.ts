import {
  type Cancellable,
  cancellable,
  deleteFile,
  keepInMemory,
  makeTemporaryPath,
  moveFile,
  readFile,
  writeFile,
} from "@/platform/files"
import { inTurn } from "@/platform/storage"
import { runInWorker } from "./runInWorker"
import type { Preset, Transcoded, TranscodeResult } from "./transcode"
import type { VideoJob } from "./video.worker"

/** The duration of a sound or video in milliseconds. */
export const readMediaDuration = async (path: string): Promise<number> =>
  runInWorker(startWorker(), { task: "duration", file: await readFile(path) } satisfies VideoJob)

/** Saves the first frame as a JPEG, if there is one. Returns the path of the temporary file. */
export const makeVideoStill = async (path: string): Promise<string | undefined> => {
  const job: VideoJob = { task: "still", file: await readFile(path) }
  const picture = await runInWorker<Blob | undefined>(startWorker(), job)
  if (!picture) return undefined
  const stillPath = await makeTemporaryPath("still.jpg")
  await writeFile(stillPath, picture)
  return stillPath
}

/**
 * Whether `transcodeVideo` can convert the video to MP4. Others keep their own type and extension.
 */
export const canTranscode = async (path: string): Promise<boolean> => {
  const job: VideoJob = { task: "check", file: await readFile(path) }
  // The check can fail, for example because the browser can't decode the first picture.
  return runInWorker<boolean>(startWorker(), job).catch(() => false)
}

/**
 * Writes a smaller MP4 to `target`, or nothing if the browser can't convert the video. `onProgress`
 * is called with values up to 1.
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
    // One at a time, because phones can't convert several videos at once.
    inTurn("video", async () => {
      signal.throwIfAborted()
      const madePath = await makeTemporaryPath()
      const file = await readFile(path)
      const job: VideoJob = { task: "transcode", file, target: madePath, preset }
      try {
        const worker = startWorker()
        const { result, content } = await runInWorker<Transcoded>(worker, job, {
          signal,
          onProgress,
        })
        signal.throwIfAborted()
        if (content) await keepInMemory(madePath, content)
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
