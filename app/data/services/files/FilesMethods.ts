import { noop } from "@/foundation"
import { deleteFile, mediaDirectory } from "@/platform/files"
import type { Api } from "../Api"
import type {
  DownloadOptions,
  NamedFile,
  Transfer,
  UploadOptions,
  UploadSettings,
  UploadSlot,
} from "./transfers"

/** Files on their way between this device and the service, and the copies kept here. */
export class FilesMethods {
  getFileUrl(
    this: Api,
    _: { file: NamedFile; temp?: boolean; fileNameTransformer?: (name: string) => string },
  ): Promise<UploadSlot> {
    throw new Error("not built")
  }

  /** Ends as soon as the upload has started. */
  uploadFileByUrl(this: Api, _: UploadOptions): Promise<Transfer> {
    throw new Error("not built")
  }

  /** Ends with the address under which everybody finds the file. */
  uploadFile(
    this: Api,
    _: UploadSettings & { file: NamedFile; onProgress?: (percent: number) => void },
  ): Promise<{ url: string; signature?: string; thumbnailUrl?: string }> {
    throw new Error("not built")
  }

  /** Ends as soon as the download has started. */
  downloadFile(this: Api, _: DownloadOptions): Promise<Transfer> {
    throw new Error("not built")
  }

  encryptFile(
    this: Api,
    _path: string,
    _options: { isRewrite?: boolean } = {},
  ): Promise<{ filePath: string; signature: string }> {
    throw new Error("not built")
  }

  /** Whoever gets a new file deletes it. Without `isVerified` nothing was decrypted. */
  decryptFile(
    this: Api,
    _path: string,
    _options: { signature?: string | null; isRewrite?: boolean } = {},
  ): Promise<{ filePath: string; isVerified: boolean }> {
    throw new Error("not built")
  }

  /** Never fails. */
  async deleteFile(this: Api, path?: string | null): Promise<void> {
    if (path) await deleteFile(path).catch(noop)
  }

  /** Deletes every file that the client keeps. Never fails. */
  async cleanupMediaFolders(this: Api): Promise<void> {
    await deleteFile(mediaDirectory).catch(noop)
  }
}
