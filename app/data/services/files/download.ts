import { deleteCopy } from "@/data/protocol"
import { reporting } from "@/platform/analytics"
import { deleteFile, downloadFile, makeTemporaryPath, moveFile } from "@/platform/files"
import type { Api } from "../Api"
import { encryptFile, keyOf } from "./encryption"
import { type CachedFile, findCopy, getCacheName, keepCopy } from "./mediaCache"
import { stopWith, type TransferCallbacks } from "./transfers"

export type Download = TransferCallbacks<CachedFile> & {
  file: { url: string; name?: string | null }
  /** Keep the file in the cache. Only works for encrypted copies. */
  isCache?: boolean
  isEncrypt?: boolean
  /** Download the file even if there is a local copy. */
  isRewrite?: boolean
  onBegin?: () => void
}

/** Downloads a file and replaces an older copy. If the download fails, no copy is left. */
export const download = async (
  api: Api,
  { file, isCache = true, isEncrypt = true, isRewrite = false, onBegin }: Download,
  signal: AbortSignal,
  onProgress: (percent: number) => void,
): Promise<CachedFile> => {
  const key = isCache && isEncrypt ? keyOf(api) : undefined
  const path = getCacheName(file, api.currentUser?.id)
  onBegin?.()
  const known = isRewrite ? undefined : await findCopy(path, file.url)
  if (known) return known

  await deleteCopy(path)
  const received = await makeTemporaryPath(file.name ?? undefined)
  try {
    await stopWith(signal, downloadFile({ url: file.url, path: received, onProgress }))
    const encrypted = key && (await encryptFile(received, key, { isRewrite: true }))
    signal.throwIfAborted()
    if (!encrypted) {
      await moveFile(received, path)
      return { path }
    }
    const { signature } = encrypted
    await keepCopy(received, path, { url: file.url, signature })
    return { path, signature }
  } finally {
    await deleteFile(received).catch(reporting("delete a received file"))
  }
}
