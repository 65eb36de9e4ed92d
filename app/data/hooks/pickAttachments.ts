import {
  AttachmentState,
  AttachmentType,
  common,
  fileAlert,
  isFilesSizeExceeded,
  Permission,
  PermissionType,
} from "@/foundation"
import {
  cropPicture,
  type PickedFile,
  pickDocuments,
  pickMedia,
  shrinkPicture,
} from "@/platform/media"

/** A file that the user has picked. It doesn't belong to a message or record yet. */
export type PickedAttachment = {
  type: AttachmentType
  /** The path of the local file. */
  url: string
  name: string
  mime: string
  size: number
  state: AttachmentState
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

export type PickOptions = {
  type?: AttachmentType
  pickerProps?: PickerOptions
  /**
   * Called if the total size of the files is too large. Without this callback, an alert is shown.
   */
  onSizeLimit?: (files: readonly File[], total: number) => void
}

/**
 * Lets the user pick photos, videos or documents. Call it directly in the click handler, or the
 * browser doesn't open its dialog.
 */
export const pickAttachments = async ({
  type = AttachmentType.MEDIA,
  pickerProps,
  onSizeLimit,
}: PickOptions): Promise<PickedAttachment[]> => {
  if (!(await Permission.check(PermissionType.PHOTOS))) return []
  const isTooLarge = (files: readonly File[]) => isFilesSizeExceeded(files, onSizeLimit)
  return describeCopies(pick(type, isTooLarge, pickerProps), type)
}

/**
 * Turns copied files into attachments. If the copying fails, an alert tells the user why, and the result
 * is empty.
 */
export const describeCopies = async (
  copying: Promise<readonly PickedFile[]>,
  type: AttachmentType,
): Promise<PickedAttachment[]> => {
  const files = await copying.catch((failure) => {
    fileAlert(failure)
    return []
  })
  return files.map(({ path, name, mime, size }) => ({
    type,
    url: path,
    name,
    mime,
    size,
    state: AttachmentState.DRAFT,
  }))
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
