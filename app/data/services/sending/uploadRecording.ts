import { CompressionLevel, SendingFailure } from "@/foundation"
import { isLocalFile } from "@/platform/files"
import { isUnanswered } from "@/platform/http"
import type { Api } from "../Api"
import { changeExisting } from "./changeExisting"
import type { StoredMessage } from "./types"

/**
 * Uploads the recording of a voice message and stores its public address. Until then, `url` is the
 * path of the local file.
 */
export const uploadRecording = async (api: Api, { id, content }: StoredMessage): Promise<void> => {
  const { db } = api
  const path = content?.url ?? ""
  if (!isLocalFile(path)) return
  const url = await upload(api, path)
  if (changeExisting(db, { id, content: { ...content, url } })) await api.deleteFile(path)
}

const upload = async (api: Api, path: string): Promise<string> => {
  const file = { url: path, name: `voiceMessage.${path.split(".").at(-1)}` }
  // Some browsers record in a format for videos, but there is no picture in it.
  const settings = { compressionLevel: CompressionLevel.RAW, isThumbnail: false }
  try {
    return (await api.uploadFile({ file, ...settings, temp: true })).url
  } catch (failure) {
    throw isUnanswered(failure) ? failure : new Error(SendingFailure.FILE_NOT_UPLOADED)
  }
}
