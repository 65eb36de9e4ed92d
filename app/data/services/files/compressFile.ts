import {
  CompressionLevel,
  getExtFromUrl,
  isImage,
  isVideo,
  MEDIA_IMAGE_HIGHQ_MAX_WIDTH,
  MEDIA_IMAGE_HIGHQ_QUALITY,
  MEDIA_IMAGE_MAX_WIDTH,
  MEDIA_IMAGE_QUALITY,
} from "@/foundation"
import { report, reporting } from "@/platform/analytics"
import { readFile, writeFile } from "@/platform/files"
import { clearMetadata, encodeImage, encodeOpaqueImage, transcodeVideo } from "@/platform/media"
import { stopWith } from "./transfers"

export type Compression = {
  /** `RAW` leaves every file unchanged. */
  compressionLevel?: CompressionLevel
  /** For the preview of a picture, which replaces the level: the quality between 0 and 1. */
  quality?: number
  /** For the preview of a picture: its width in pixels. */
  maxWidth?: number
}

/**
 * Compresses a photo or video and replaces the file. If this fails, the file stays unchanged. Only
 * making a preview rejects then, because a preview must not show more than it should.
 */
export const compressFile = async (
  path: string,
  { compressionLevel: level = CompressionLevel.HIGH, quality, maxWidth }: Compression,
  signal: AbortSignal,
  onProgress: (percent: number) => void,
): Promise<void> => {
  const usual = level === CompressionLevel.MEDIUM ? finePicture : smallPicture
  if (quality || maxWidth) {
    const preview = { quality: quality || usual.quality, maxWidth: maxWidth || usual.maxWidth }
    await writeFile(path, await encodeImage(path, preview))
    return
  }
  if (level === CompressionLevel.RAW) return
  try {
    if (isImage(path)) await compressPicture(path, usual)
    else if (isVideo(path)) {
      const preset = level === CompressionLevel.MEDIUM ? "high" : "low"
      const transcoding = transcodeVideo({
        path,
        target: path,
        preset,
        onProgress: (fraction) => onProgress(fraction * 100),
      })
      await stopWith(signal, transcoding)
    }
  } catch (error) {
    // The uncompressed file can still be sent.
    report(error, "compress a file")
  }
}

/**
 * Compressing removes the metadata, in which phones store where a photo was taken. Pictures that may be
 * animated, and those that this browser can't read, aren't compressed, and only lose the metadata.
 */
const compressPicture = async (path: string, size: typeof smallPicture): Promise<void> => {
  const isStill = !MAY_MOVE.includes(getExtFromUrl(path))
  const smaller = isStill
    ? await encodeOpaqueImage(path, size).catch(reporting("compress a picture"))
    : undefined
  const picture = smaller ?? (await clearMetadata(await readFile(path)))
  if (picture) await writeFile(path, picture)
}

const smallPicture = { quality: MEDIA_IMAGE_QUALITY, maxWidth: MEDIA_IMAGE_MAX_WIDTH }
const finePicture = { quality: MEDIA_IMAGE_HIGHQ_QUALITY, maxWidth: MEDIA_IMAGE_HIGHQ_MAX_WIDTH }

/** Animated pictures would become still ones. These kinds are already small. */
const MAY_MOVE = ["gif", "webp"]
