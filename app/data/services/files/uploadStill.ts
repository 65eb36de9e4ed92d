import { ignoreUnreachable } from "@/platform/analytics"
import type { Api } from "../Api"
import type { UploadSettings } from "./upload"

/**
 * Uploads the still image of a video and deletes the local file. Failures are ignored, because the
 * video can be played without it.
 */
export const uploadStill = async (
  api: Api,
  stillPath: string | undefined,
  { name, ...settings }: UploadSettings & { name?: string | null },
): Promise<string | undefined> => {
  if (!stillPath) return undefined
  try {
    const file = { url: stillPath, name: `thumbnail_${name ?? ""}.png` }
    const slot = await api.getFileUrl({ file, temp: settings.temp })
    const { result } = await api.uploadFileByUrl({
      ...settings,
      ...slot,
      path: stillPath,
      name: file.name,
      isThumbnail: false,
      isEncrypt: false,
    })
    await result
    return slot.url
  } catch (error) {
    ignoreUnreachable("upload the still of a video")(error)
    return undefined
  } finally {
    await api.deleteFile(stillPath)
  }
}
