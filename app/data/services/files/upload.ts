import { isVideo } from "@/foundation"
import { reporting } from "@/platform/analytics"
import { copyFile, deleteFile, makeTemporaryPath, uploadFile } from "@/platform/files"
import { HttpError } from "@/platform/http"
import { makeVideoStill } from "@/platform/media"
import type { Api } from "../Api"
import { type Compression, compressFile } from "./compressFile"
import { encryptFile, keyOf } from "./encryption"
import { getCacheName, keepCopy } from "./mediaCache"
import { stopWith, type TransferCallbacks } from "./transfers"

/** The addresses for uploading one file. */
export type UploadSlot = {
  /** The public address of the file after the upload. */
  url: string
  contentType: string
  preSignedUrl: string
}

export type UploadSettings = Compression & {
  /** The service may archive the file later. */
  temp?: boolean
  /** Keep a copy on this device. Only works for encrypted files. */
  isCache?: boolean
  isEncrypt?: boolean
  /** Create a still image of a video. */
  isThumbnail?: boolean
}

export type Upload = UploadSettings &
  UploadSlot &
  TransferCallbacks<Uploaded> & {
    /** The path of the local file. It is not changed. */
    path: string
    name?: string | null
    /** Called with the path of the copy that is compressed and uploaded. */
    onBegin?: (path: string) => void
    onChangeCompressingState?: (isCompressing: boolean) => void
  }

export type Uploaded = {
  /** The path of the video's still image. The caller has to delete it. */
  stillPath?: string
  /** The path of the copy that stays on this device. */
  path?: string
  signature?: string
}

/** Copies, compresses and uploads a file. The copy is only kept if it is encrypted. */
export const upload = async (
  api: Api,
  options: Upload,
  signal: AbortSignal,
  report: (percent: number) => void,
): Promise<Uploaded> => {
  const { url, isCache = true, isEncrypt = true, isThumbnail = false } = options
  const key = isCache && isEncrypt ? keyOf(api) : undefined
  const keptPath = getCacheName(options, api.currentUser?.id)
  const path = await makeTemporaryPath(options.name || options.path.split("/").at(-1))
  try {
    await copyFile(options.path, path)
    signal.throwIfAborted()
    options.onBegin?.(path)
    options.onChangeCompressingState?.(true)
    report(0)
    await compressFile(path, options, signal, report)
    signal.throwIfAborted()
    report(1)
    options.onChangeCompressingState?.(false)
    await send(path, options, signal, report)
    const stillPath = isThumbnail ? await makeStill(path) : undefined
    if (!key) return { stillPath }
    const { signature } = await encryptFile(path, key, { isRewrite: true })
    signal.throwIfAborted()
    await keepCopy(path, keptPath, { url, signature })
    return { stillPath, path: keptPath, signature }
  } finally {
    await deleteFile(path).catch(reporting("delete a copy for an upload"))
  }
}

const send = async (
  path: string,
  { preSignedUrl, contentType, temp = true }: Upload,
  signal: AbortSignal,
  onProgress: (percent: number) => void,
) => {
  const headers = { "Content-Type": contentType, ...(temp && { "x-amz-tagging": "archive=true" }) }
  const request = uploadFile({ path, url: preSignedUrl, headers, onProgress })
  const { status, data } = await stopWith(signal, request)
  if (status !== 200)
    throw new HttpError(data || `Request failed with status code ${status}`, { status, data })
}

const makeStill = async (path: string): Promise<string | undefined> => {
  if (!isVideo(path)) return undefined
  return makeVideoStill(path).catch(reporting("make the still of a video"))
}
