import { isVideo, noop } from "@/foundation"
import { copyFile, deleteFile, makeTemporaryPath, uploadFile } from "@/platform/files"
import { HttpError } from "@/platform/http"
import { makeVideoStill } from "@/platform/media"
import type { Api } from "../Api"
import { type Compression, compressFile } from "./compressFile"
import { encryptFile, keysOf } from "./encryption"
import { getCacheName, keepCopy } from "./mediaCache"
import { type Hearing, stopWith } from "./transfers"

/** Where the service takes in a file. */
export type UploadSlot = {
  /** Under which everybody will find it. */
  url: string
  contentType: string
  preSignedUrl: string
}

export type UploadSettings = Compression & {
  /** For files that the service may archive some time. */
  temp?: boolean
  /** Keep a copy on this device; only an encrypted one is kept. */
  isCache?: boolean
  isEncrypt?: boolean
  /** Make a still of a video. */
  isThumbnail?: boolean
}

export type Upload = UploadSettings &
  UploadSlot &
  Hearing<Uploaded> & {
    /** The file on this device. It stays as it is. */
    path: string
    name?: string | null
    /** Gets the path of the copy that is made ready. */
    onBegin?: (path: string) => void
    onChangeCompressingState?: (isCompressing: boolean) => void
  }

export type Uploaded = {
  /** The still of a video: whoever gets it deletes it. */
  stillPath?: string
  /** Of the copy that is kept. */
  path?: string
  signature?: string
}

/** Makes a copy ready and sends it. Only an encrypted one is kept. */
export const upload = async (
  api: Api,
  options: Upload,
  signal: AbortSignal,
  report: (percent: number) => void,
): Promise<Uploaded> => {
  const { url, isCache = true, isEncrypt = true, isThumbnail = false } = options
  const keys = isCache && isEncrypt ? keysOf(api) : undefined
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
    if (!keys) return { stillPath }
    const { signature } = await encryptFile(path, keys, { isRewrite: true })
    signal.throwIfAborted()
    await keepCopy(path, keptPath, { url, signature })
    return { stillPath, path: keptPath, signature }
  } finally {
    await deleteFile(path).catch(noop)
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
  return makeVideoStill(path).catch(() => undefined)
}
