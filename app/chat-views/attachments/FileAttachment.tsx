/*
 * Draws a file as a bordered row of icon, name and size, or as the icon alone when `isPreview` is
 * set. The content of the icon slot is chosen first and shared by both layouts, so a progress
 * placeholder takes the thumbnail's place in either of them. The component holds no state of its
 * own.
 */
import { memo, type ReactNode } from "react"
import { View } from "react-native"
import { common, SCALE } from "@/foundation"
import { type StyleBlocks, type StyleOverride, Text, useStyles } from "@/ui"
import { FileThumbnail } from "./FileThumbnail"

/** A file with its name, or only its icon. */
export const FileAttachment = memo(
  ({
    uri,
    name,
    size,
    isPreview = false,
    fileCount,
    progressPlaceholder,
    containerStyle,
  }: FileAttachmentProps) => {
    const [styles] = useStyles([blocks, { containerStyle }])
    // A caller can pass `condition && node`: a false condition selects the thumbnail.
    const icon = progressPlaceholder ? (
      <View style={styles.progress}>{progressPlaceholder}</View>
    ) : (
      <FileThumbnail uri={uri} name={name} fileCount={fileCount} />
    )
    if (isPreview) return <View style={styles.containerStyle}>{icon}</View>
    // An empty or null name falls back to the general label, and an empty size leaves out its
    // line.
    return (
      <View style={[styles.row, styles.containerStyle]}>
        <View style={styles.icon}>{icon}</View>
        <View style={styles.texts}>
          <Text numberOfLines={Math.round(SCALE)} style={styles.name}>
            {name || common.file()}
          </Text>
          {size ? (
            <Text numberOfLines={1} style={styles.size}>
              {size}
            </Text>
          ) : null}
        </View>
      </View>
    )
  },
)

export type FileAttachmentProps = {
  uri?: string | null
  name?: string | null
  /** Shown below the name. */
  size?: string
  isPreview?: boolean
  /**
   * Goes to the thumbnail unchanged, where undefined becomes 1.
   */
  fileCount?: number
  /** Replaces the icon. */
  progressPlaceholder?: ReactNode
  containerStyle?: StyleOverride
}

/**
 * `minWidth: 0` lets the texts shrink below their natural width, so a long name is cut off instead
 * of widening the row.
 */
const blocks = {
  row: {
    flexDirection: "row",
    alignItems: "center",
    width: "100%",
    height: 58 * SCALE,
    paddingHorizontal: 10,
    gap: 10,
    borderWidth: 0.5 * SCALE,
    borderColor: "$neutralLighterColor",
    borderRadius: 2,
  },
  icon: {
    width: 38 * SCALE,
    height: 38 * SCALE,
    alignItems: "center",
    justifyContent: "center",
  },
  progress: {
    width: "100%",
    height: "100%",
    alignItems: "center",
    justifyContent: "center",
    backgroundColor: "$neutralLighterColor",
  },
  texts: { flex: 1, minWidth: 0 },
  name: { color: "$secondaryColor", fontSize: "$middleFontSize" },
  size: { color: "$neutralColor", fontSize: "$smallFontSize", fontWeight: "600" },
} satisfies StyleBlocks
