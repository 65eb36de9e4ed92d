import { CompressionLevel, changeFileExtension, isVideo } from "@/foundation"
import { canTranscode } from "@/platform/media"

/** The service tells by the name what a file holds, and a video is sent as MP4 where it can be. */
export const nameUpload = async ({
  path,
  name,
  compressionLevel,
}: {
  path: string
  name?: string | null
  compressionLevel?: CompressionLevel
}): Promise<string> => {
  const given = name || path.split("/").at(-1)!
  const isConverted = isVideo(given) && compressionLevel !== CompressionLevel.RAW
  return isConverted && (await canTranscode(path)) ? changeFileExtension(given, "mp4") : given
}
