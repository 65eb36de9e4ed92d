import { CompressionLevel, changeFileExtension, isVideo } from "@/foundation"
import { canTranscode } from "@/platform/media"

/**
 * Returns a name with the right extension, because the service recognises the file type by it.
 * Videos are converted to MP4 if possible.
 */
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
