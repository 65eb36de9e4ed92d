import { ALL_FORMATS, BlobSource, CanvasSink, Input } from "mediabunny"
import { answerJob } from "./runInWorker"
import { type Preset, planConversion, transcode } from "./transcode"

export type VideoJob =
  | { task: "duration"; file: File }
  | { task: "still"; file: File }
  | { task: "check"; file: File }
  | { task: "transcode"; file: File; target: string; preset: Preset }

/** The longer side of a still in pixels. Stills are only shown small, or while the video loads. */
const STILL_SIZE = 1280

// The library decodes transparent videos in more workers. It would create them from a text, which the
// content security policy refuses, unless it knows this file.
Object.assign(globalThis, {
  [Symbol.for("mediabunny:workerUrl")]: new URL(
    "../../../node_modules/mediabunny/dist/bundles/mediabunny.worker.js",
    import.meta.url,
  ),
})

answerJob(async (job: VideoJob) => {
  const input = new Input({ source: new BlobSource(job.file), formats: ALL_FORMATS })
  if (job.task === "duration") return (await input.computeDuration()) * 1000
  if (job.task === "still") return makeStill(input)
  if (job.task === "check") return Boolean(await planConversion(input, job.file.size, "low"))
  return transcode(input, job.file.size, job.target, job.preset)
})

/** Some videos only contain sound. */
const makeStill = async (input: Input): Promise<Blob | undefined> => {
  const track = await input.getPrimaryVideoTrack()
  if (!track) return undefined
  const [width, height] = [await track.getDisplayWidth(), await track.getDisplayHeight()]
  const scale = Math.min(1, STILL_SIZE / Math.max(width, height))
  const sink = new CanvasSink(track, { width: Math.round(width * scale) })
  const still = await sink.getCanvas(await track.getFirstTimestamp())
  const canvas = still!.canvas as OffscreenCanvas
  return canvas.convertToBlob({ type: "image/jpeg", quality: 0.8 })
}
