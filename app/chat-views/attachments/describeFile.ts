import { common, fileColorType, getExtFromUrl } from "@/foundation"

export type DescribedFile = {
  uri?: string | null
  name?: string | null
  /** The number of files that the icon represents. */
  fileCount?: number
}

/** Returns the label and the colour of a file's icon. */
export const describeFile = ({ uri, name, fileCount = 1 }: DescribedFile) => {
  if (fileCount !== 1) return { label: String(fileCount), color: "$primaryColor" }
  const ofAddress = getExtFromUrl(uri)
  const isUsable = ofAddress && ofAddress.length < LONG
  const extension = !isUsable && name ? getExtFromUrl(name) : ofAddress
  return {
    label: (extension.length < LONG ? extension : common.file()).toUpperCase(),
    color: fileColorType[extension as keyof typeof fileColorType] ?? "$primaryColor",
  }
}

/** A text of this length after the last dot isn't an extension. */
const LONG = 5
