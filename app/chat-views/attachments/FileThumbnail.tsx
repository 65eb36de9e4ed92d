import { memo } from "react"
import { StyleSheet, View } from "react-native"
import { Icon, type StyleBlocks, Text, useStyles } from "@/ui"
import { type DescribedFile, describeFile } from "./describeFile"

/** The icon of a file with its extension, or of several files with their number. */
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

export type FileThumbnailProps = DescribedFile & {
  /** The size of the icon. */
  size?: number | string
}

const blocks = {
  box: { alignItems: "center", justifyContent: "center" },
  cover: { ...StyleSheet.absoluteFill, alignItems: "center", justifyContent: "center" },
  label: { color: "#fff", fontSize: "$epicTinyFontSize", fontWeight: "600" },
} satisfies StyleBlocks
