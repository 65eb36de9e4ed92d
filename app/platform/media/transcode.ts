import {
  Conversion,
  type ConversionVideoOptions,
  type Input,
  type InputVideoTrack,
  Mp4OutputFormat,
  Output,
  Quality,
  StreamTarget,
  type StreamTargetChunk,
} from "mediabunny"
import { openSyncFile } from "@/platform/files"

/** "Unsupported": this browser can't convert the video to MP4. */
export type TranscodeResult = "Finished" | "Unsupported"

/** `content` is set if the browser refuses to store files. */
export type Transcoded = { result: TranscodeResult; content?: Blob }

const PRESETS = {
  low: { shorterSide: 720, bitrate: 2_000_000 },
  high: { shorterSide: 1080, bitrate: 5_000_000 },
}
export type Preset = keyof typeof PRESETS

/**
 * Runs in a worker. Writes to `target` and reports its progress by messages.
 */
export const transcode = async (
  input: Input,
  size: number,
  target: string,
  preset: Preset,
): Promise<Transcoded> => {
  const cancellation = new AbortController()
  addEventListener("message", ({ data }) => data === "cancel" && cancellation.abort())
  const file = await openSyncFile(target)
  const convert = async () => {
    const conversion = await planConversion(input, size, preset, ({ data, position }) =>
      file.write(data, position),
    )
    if (!conversion) return "Unsupported"
    conversion.onProgress = (progress) => postMessage({ progress })
    cancellation.signal.addEventListener("abort", () => conversion.cancel())
    cancellation.signal.throwIfAborted()
    await conversion.execute()
    return "Finished"
  }
  try {
    const result = await convert()
    return { result, content: await file.close() }
  } catch (error) {
    await file.close()
    throw error
  }
}

/** Returns `undefined` if this browser can't convert the video to MP4. */
export const planConversion = async (
  input: Input,
  size: number,
  preset: Preset,
  write: (chunk: StreamTargetChunk) => void = () => {},
): Promise<Conversion | undefined> => {
  const track = (await input.canRead()) && (await input.getPrimaryVideoTrack())
  if (!track) return undefined
  const options = await chooseOptions(track, size / (await input.computeDuration()), preset)
  // A video that can't be encoded here can often be copied unchanged.
  return (await prepare(input, options, write)) ?? prepare(input, {}, write)
}

/** Uses H.264, which every phone can play. Videos that are small enough aren't encoded again. */
const chooseOptions = async (
  track: InputVideoTrack,
  bytesPerSecond: number,
  preset: Preset,
): Promise<ConversionVideoOptions> => {
  const { shorterSide, bitrate } = PRESETS[preset]
  const [width, height] = [await track.getDisplayWidth(), await track.getDisplayHeight()]
  const scale = shorterSide / Math.min(width, height)
  if (scale >= 1 && bytesPerSecond * 8 <= bitrate * 1.25) return { codec: "avc" }
  const { averagePacketRate } = await track.computePacketStats(100)
  return {
    codec: "avc",
    quality: new Quality({ bitrate }),
    ...(scale < 1 && { width: Math.round(width * scale) }),
    ...(averagePacketRate > 31 && { frameRate: 30 }),
  }
}

/** Returns `undefined` if the result would lack the picture or the sound. */
const prepare = async (
  input: Input,
  video: ConversionVideoOptions,
  write: (chunk: StreamTargetChunk) => void,
) => {
  const conversion = await Conversion.init({
    input,
    output: new Output({
      // The index comes first, so that a video can be watched while it loads.
      format: new Mp4OutputFormat({ fastStart: "reserve" }),
      target: new StreamTarget(new WritableStream({ write })),
    }),
    tracks: "primary",
    video,
    // Removes the metadata, in which phones store where a video was taken.
    tags: {},
    showWarnings: false,
  })
  const needed = [await input.getPrimaryVideoTrack(), await input.getPrimaryAudioTrack()]
  const isWhole = needed.every((track) => !track || conversion.utilizedTracks.includes(track))
  return conversion.isValid && isWhole ? conversion : undefined
}
