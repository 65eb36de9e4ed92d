import { deleteFile, writeFile } from "@/platform/files"
import type { CropLabels } from "./CropDialog"
import { encodeImage } from "./encodeImage"
import type { PickedFile } from "./pickers"

export type CropOptions = {
  /** The size of the result in pixels. A smaller selection isn't enlarged. */
  width: number
  height: number
  /** Between 0 and 1. */
  quality: number
  labels: CropLabels
}

/**
 * Lets the user crop a picked picture, and replaces its file. Returns `undefined` when the user
 * cancels.
 */
export const cropPicture = async (
  picture: PickedFile,
  { width, height, quality, labels }: CropOptions,
): Promise<PickedFile | undefined> => {
  const { askForArea } = await import("./CropDialog")
  const area = await askForArea(picture.path, { aspect: width / height, labels })
  if (area) return shrinkPicture(picture, { quality, maxWidth: width, area })
  await deleteFile(picture.path)
  return undefined
}

/** Replaces a picked picture with a smaller JPEG. */
export const shrinkPicture = async (
  { path, name }: PickedFile,
  options: Parameters<typeof encodeImage>[1],
): Promise<PickedFile> => {
  const jpeg = await encodeImage(path, options)
  const rename = (text: string) => `${text.replace(/\.\w+$/, "")}.jpg`
  const picture = { path: rename(path), name: rename(name), mime: jpeg.type, size: jpeg.size }
  await writeFile(picture.path, jpeg)
  if (picture.path !== path) await deleteFile(path)
  return picture
}
