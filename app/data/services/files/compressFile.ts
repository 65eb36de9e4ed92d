import {
  CompressionLevel,
  isImage,
  isVideo,
  MEDIA_IMAGE_HIGHQ_MAX_WIDTH,
  MEDIA_IMAGE_HIGHQ_QUALITY,
  MEDIA_IMAGE_MAX_WIDTH,
  MEDIA_IMAGE_QUALITY,
} from "@/foundation"
import { writeFile } from "@/platform/files"
import { encodeImage, transcodeVideo } from "@/platform/media"
import { stopWith } from "./transfers"

export type Compression = {
  compressionLevel?: CompressionLevel
  /**
   * The quality of a picture, between 0 and 1. For 0, the compression level decides. The same
   * applies to `maxWidth`.
   */
  quality?: number
  maxWidth?: number
}

/** Compresses a picture or video and replaces the file. If this fails, the file stays unchanged. */
export const compressFile = async (
  path: string,
  { compressionLevel: level = CompressionLevel.HIGH, quality, maxWidth }: Compression,
  signal: AbortSignal,
  report: (percent: number) => void,
): Promise<void> => {
  try {
    if (isImage(path)) {
      const usual = level === CompressionLevel.MEDIUM ? finePicture : smallPicture
      const picture = await encodeImage(path, {
        quality: quality || usual.quality,
        maxWidth: maxWidth || usual.maxWidth,
      })
      await writeFile(path, picture)
    } else if (isVideo(path) && level !== CompressionLevel.RAW) {
      const preset = level === CompressionLevel.MEDIUM ? "high" : "low"
      const onProgress = (fraction: number) => report(fraction * 100)
      await stopWith(signal, transcodeVideo({ path, target: path, preset, onProgress }))
    }
  } catch {
    // The uncompressed file can still be sent.
  }
}

const smallPicture = { quality: MEDIA_IMAGE_QUALITY, maxWidth: MEDIA_IMAGE_MAX_WIDTH }
const finePicture = { quality: MEDIA_IMAGE_HIGHQ_QUALITY, maxWidth: MEDIA_IMAGE_HIGHQ_MAX_WIDTH }
