import { common, fileColorType, getExtFromUrl } from "@/foundation"

export type DescribedFile = {
  uri?: string | null
  name?: string | null
  /** How many files one icon stands for. */
  fileCount?: number
}

/** What the icon of a file says, and in which colour. */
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

/** What follows the last dot is then no extension. */
const LONG = 5
