import { memo } from "react"
import { View } from "react-native"
import { common, fileColorType, getExtFromUrl } from "@/foundation"
import { Icon, type StyleBlocks, Text, useStyles } from "@/ui"

/** The icon of a file, which names its kind, or of several, with their number. */
export const FileThumbnail = memo(({ uri, name, size = 36, fileCount = 1 }: FileThumbnailProps) => {
  const [styles] = useStyles([blocks])
  const { label, color } = describeFile({ uri, name, fileCount })
  return (
    <View style={styles.box}>
      <Icon name="file" size={Number(size)} color={color} />
      <View style={styles.cover}>
        <Text style={styles.label}>{label}</Text>
      </View>
    </View>
  )
})

export type FileThumbnailProps = {
  uri?: string | null
  name?: string | null
  /** Of the icon. */
  size?: number | string
  fileCount?: number
}

export const describeFile = ({ uri, name, fileCount = 1 }: FileThumbnailProps) => {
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

const blocks = {
  box: { alignItems: "center", justifyContent: "center" },
  cover: {
    position: "absolute",
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    alignItems: "center",
    justifyContent: "center",
  },
  label: { color: "#fff", fontSize: "$epicTinyFontSize", fontWeight: "600" },
  longLabel: { fontSize: 8 },
} satisfies StyleBlocks
