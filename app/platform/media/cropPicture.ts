import { deleteFile, writeFile } from "@/platform/files"
import type { CropLabels } from "./CropDialog"
import { encodeImage } from "./encodeImage"
import type { PickedFile } from "./pickers"

export type CropOptions = {
  /** Of the result, in pixels; a smaller part of the picture keeps its size. */
  width: number
  height: number
  /** Between 0 and 1. */
  quality: number
  labels: CropLabels
}

/** Lets the user choose a part of the picture, which takes its place. Nothing when they cancel. */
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

/** Puts a smaller JPEG in the place of a picked picture. */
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
