/*
 * Gets a readable path for an attachment, hands it to the platform's opener and clears up behind
 * it. A failure in any of these steps ends in the same alert.
 */
import { useCallback } from "react"
import type { AttachedFile } from "@/data/services"
import { common, errorAlert } from "@/foundation"
import { openFile } from "@/platform/media"
import { useApi } from "./useApi"

/** Opens a file in the client or in another application. */
export const useFileOpener = (): ((file: AttachedFile) => Promise<void>) => {
  const getDecryptedPath = useApi("getDecryptedPath")
  const deleteFile = useApi("deleteFile")
  return useCallback(
    async (file) => {
      if (!file.url) return
      try {
        const path = await getDecryptedPath({ file })
        if (!path) throw new Error("The file can't be read")
        const labels = { close: common.goBack(), share: common.share() }
        try {
          await openFile(path, file.name || file.url.split("/").at(-1)!, labels)
        } finally {
          // Runs even if opening fails. A path equal to `file.path` is the attachment's own copy
          // and must stay.
          if (path !== file.path) await deleteFile(path)
        }
      } catch {
        errorAlert({ body: common.errorOpenFile() })
      }
    },
    [getDecryptedPath, deleteFile],
  )
}
