import { deleteCopy } from "@/data/protocol"
import { Permission, PermissionType } from "@/foundation"
import { report, reporting } from "@/platform/analytics"
import type { Api } from "../Api"
import { clearFiles, whileFilesStay } from "./clearing"
import { type Download, download } from "./download"
import { decryptFile, encryptFile, keyOf } from "./encryption"
import type { CachedFile } from "./mediaCache"
import { nameUpload } from "./nameUpload"
import { cancelTransfers, FileState, startTransfer, type Transfer } from "./transfers"
import { type Upload, type Uploaded, type UploadSettings, type UploadSlot, upload } from "./upload"
import { uploadStill } from "./uploadStill"

/** A file and its original name. */
type NamedFile = { url?: string; name?: string | null }

/** Uploads, downloads, and the copies of files on this device. */
export class FilesMethods {
  async getFileUrl(
    this: Api,
    { file, temp = true }: { file: NamedFile; temp?: boolean },
  ): Promise<UploadSlot> {
    const name = file.name || (file.url?.split("/").at(-1) ?? "")
    return (await this.http.getLinkToUpload(temp, name)).data
  }

  /** Resolves as soon as the upload has started. */
  async uploadFileByUrl(this: Api, options: Partial<Upload>): Promise<Transfer<Uploaded>> {
    const { path, url, preSignedUrl, contentType } = options
    if (!path || !url || !preSignedUrl || !contentType) {
      throw new Error("Api::uploadFileByUrl – url, contentType, preSignedUrl and path is required")
    }
    const complete = { ...options, path, url, preSignedUrl, contentType }
    return startTransfer({
      ...complete,
      state: FileState.UPLOADING,
      run: (signal, report) => upload(this, complete, signal, report),
    })
  }

  /** Resolves with the public address of the file. */
  async uploadFile(
    this: Api,
    {
      file,
      onProgress,
      ...settings
    }: UploadSettings & { file: NamedFile; onProgress?: Upload["onProgress"] },
  ): Promise<{ url: string; signature?: string; thumbnailUrl?: string }> {
    const { compressionLevel, temp } = settings
    const path = file.url ?? ""
    const name = await nameUpload({ path, name: file.name, compressionLevel })
    const slot = await this.getFileUrl({ file: { name }, temp })
    const { result } = await this.uploadFileByUrl({
      isThumbnail: true,
      ...settings,
      ...slot,
      path,
      name,
      onProgress,
    })
    const { stillPath, signature } = await result
    const thumbnailUrl = await uploadStill(this, stillPath, { ...settings, name })
    return { url: slot.url, signature, thumbnailUrl }
  }

  /** Resolves as soon as the download has started. */
  async downloadFile(
    this: Api,
    options: Omit<Download, "file"> & { file: NamedFile },
  ): Promise<Transfer<CachedFile>> {
    if (!(await Permission.check(PermissionType.PHOTOS, true))) {
      throw new Error("Api::downloadFile - permission is required")
    }
    const { url, name } = options.file
    if (!url) throw new Error("Api::downloadFile - url is required")
    return startTransfer({
      ...options,
      url,
      state: FileState.DOWNLOADING,
      run: (signal, report) => download(this, { ...options, file: { url, name } }, signal, report),
    })
  }

  /** No screen uses this. */
  async encryptFile(
    this: Api,
    path: string,
    options: { isRewrite?: boolean } = {},
  ): Promise<{ filePath: string; signature: string }> {
    const key = keyOf(this)
    return whileFilesStay(() => encryptFile(path, key, options))
  }

  /**
   * If the result is a new file, the caller has to delete it. If `isVerified` is false, the file
   * was modified and not decrypted.
   */
  async decryptFile(
    this: Api,
    path: string,
    options: { signature?: string | null; isRewrite?: boolean } = {},
  ): Promise<{ filePath: string; isVerified: boolean }> {
    return whileFilesStay(() => decryptFile(path, this.databaseKey, options))
  }

  /** Never rejects. */
  async deleteFile(this: Api, path?: string | null): Promise<void> {
    if (!path) return
    await deleteCopy(path).catch((error) => {
      // It is still being copied. The next start deletes it.
      if (error.name !== "NoModificationAllowedError") report(error, "delete a file")
    })
  }

  /** Deletes all stored files. Never rejects. */
  async cleanupMediaFolders(this: Api): Promise<void> {
    cancelTransfers()
    await clearFiles().catch(reporting("delete all files"))
  }
}
