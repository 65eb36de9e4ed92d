import { useCallback, useState } from "react"
import {
  AttachmentState,
  AttachmentType,
  allSettled,
  common,
  errorAlert,
  isFilesSizeExceeded,
} from "@/foundation"
import { Permission, PermissionType } from "@/foundation/permission"
import {
  cropPicture,
  type PickedFile,
  pickDocuments,
  pickMedia,
  shrinkPicture,
} from "@/platform/media"
import { useUnsavedWork } from "@/platform/updates"
import { type Operation, useApi } from "./useApi"
import { useLatest } from "./useLatest"

/** A file that the user has picked. It doesn't belong to a message or record yet. */
export type PickedAttachment = {
  type: AttachmentType
  /** The path of the local file. After the upload, the public address. */
  url: string
  name: string
  mime: string
  size: number
  state: AttachmentState
  signature?: string
  thumbnailUrl?: string
}

export type PickerOptions = {
  /** The width of the cropped picture, in pixels. */
  width?: number
  height?: number
  cropping?: boolean
  /** Between 0 and 1. With 1, pictures that aren't cropped are not compressed. */
  compressImageQuality?: number
  mediaType?: "photo" | "video" | "any"
  multiple?: boolean
}

type AttachmentOptions = {
  /** The service may archive the files later. */
  temp?: boolean
  /**
   * Called if the total size of the files is too large. Without this callback, an alert is shown.
   */
  onSizeLimit?: (files: readonly File[], total: number) => void
  isUpload?: boolean
  pickerProps?: PickerOptions
  /** Create still images of videos. */
  isThumbnail?: boolean
}

/**
 * Lets the user pick photos, videos or documents, and uploads the media by default. Call `handler`
 * directly in the click handler, or the browser doesn't open its dialog. New files replace the ones
 * picked before.
 */
export const useAttachment = (options: AttachmentOptions = {}) => {
  const latest = useLatest(options)
  const uploadFile = useApi("uploadFile")
  const deleteFile = useApi("deleteFile")
  const [loading, setLoading] = useState(false)
  const [attachments, setAttachments] = useState<readonly PickedAttachment[]>()
  useUnsavedWork(loading)

  const handler = useCallback(
    async ({ type = AttachmentType.MEDIA }: { type?: AttachmentType } = {}): Promise<void> => {
      const { onSizeLimit, isUpload = true, pickerProps, ...settings } = latest.current
      if (!(await Permission.check(PermissionType.PHOTOS))) return
      const isTooLarge = (files: readonly File[]) => isFilesSizeExceeded(files, onSizeLimit)
      const files = await pick(type, isTooLarge, pickerProps).catch(() => {
        errorAlert({ body: common.errorOpenFile() })
        return []
      })
      if (!files.length) return
      const picked = files.map((file) => describe(file, type))
      if (type !== AttachmentType.MEDIA || !isUpload) return setAttachments(picked)
      setLoading(true)
      const uploaded = await uploadAll(picked, settings, uploadFile)
      setLoading(false)
      await Promise.all(files.map(({ path }) => deleteFile(path)))
      setAttachments(uploaded)
    },
    [latest, uploadFile, deleteFile],
  )
  return { loading, handler, attachments }
}

const pick = async (
  type: AttachmentType,
  refuse: (files: readonly File[]) => boolean,
  options: PickerOptions = {},
): Promise<PickedFile[]> => {
  if (type === AttachmentType.FILES) return pickDocuments({ refuse })
  if (type !== AttachmentType.MEDIA) return []
  const {
    width = 600,
    height = 600,
    cropping = true,
    compressImageQuality: quality = 0.3,
  } = options
  const { mediaType = cropping ? "photo" : "any", multiple } = options
  const files: PickedFile[] = []
  for (const file of await pickMedia({ mediaType, multiple, refuse })) {
    const labels = {
      title: common.choosePicture(),
      cancel: common.cancel(),
      save: common.save(),
    }
    const isPhoto = file.mime.startsWith("image/")
    if (isPhoto && cropping) {
      const part = await cropPicture(file, { width, height, quality, labels })
      if (part) files.push(part)
    } else if (isPhoto && quality < 1) {
      files.push(await shrinkPicture(file, { quality, maxWidth: Number.POSITIVE_INFINITY }))
    } else files.push(file)
  }
  return files
}

const describe = ({ path, name, mime, size }: PickedFile, type: AttachmentType) => ({
  type,
  url: path,
  name,
  mime,
  size,
  state: AttachmentState.DRAFT,
})

/** Files that can't be uploaded are left out. */
const uploadAll = async (
  picked: readonly PickedAttachment[],
  settings: Pick<AttachmentOptions, "temp" | "isThumbnail">,
  uploadFile: Operation<"uploadFile">,
): Promise<PickedAttachment[]> => {
  const uploads = await allSettled(
    picked.map((file) => uploadFile({ ...settings, file, isEncrypt: false, isCache: false })),
  )
  return uploads.flatMap((upload, index) =>
    upload.status === "fulfilled" ? [{ ...picked[index]!, ...upload.value }] : [],
  )
}
