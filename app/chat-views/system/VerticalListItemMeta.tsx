/*
 * Draws a rounded bar with a round picture at the left and the caller's texts flowing beside it,
 * wrapping onto more lines when they don't fit. Callers style those texts with `metaText`, whose
 * `cut` limits a text to 60% of the width at a `SCALE` of 1, to 90% at 1.5, and to 100% from there
 * on up.
 */
import type { ReactNode } from "react"
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { Icon, type IconProps, type StyleBlocks, type StyleOverride, useStyles } from "@/ui"

/** A pill that reports an event in a room. */
export const VerticalListItemMeta = ({
  icon,
  iconName = "hashtag-bold",
  name = "system_message_meta",
  containerStyle,
  children,
}: MetaProps) => {
  const [styles] = useStyles([blocks, { containerStyle }])
  // The disc with `iconName` appears only if `icon` is null or undefined, so `iconName` has no
  // effect beside an `icon`.
  return (
    <View testID={name} role="group" style={styles.containerStyle}>
      {icon ?? (
        <View style={styles.disc}>
          <Icon name={iconName} size={15} color="#fff" />
        </View>
      )}
      <View style={styles.content}>{children}</View>
    </View>
  )
}

type MetaProps = {
  /** Replaces the round icon. */
  icon?: ReactNode
  iconName?: IconProps["name"]
  /** The test ID. */
  name?: string
  containerStyle?: StyleOverride
  children: ReactNode
}

/** The text styles for the content. */
export const metaText = {
  text: { flexShrink: 1, color: "$neutralColor", fontSize: "$smallFontSize" },
  bold: { color: "$neutralColor", fontSize: "$smallFontSize", fontWeight: "bold" },
  /** Leaves space for the texts beside it. */
  cut: { flexShrink: 1, maxWidth: `${Math.min(60 * SCALE, 100)}%` },
} satisfies StyleBlocks

/**
 * The radius is half of the minimum height, so a pill with one line has fully round ends. There is
 * padding on the right only, which lets the disc, as high as the pill's minimum, fill the left
 * end.
 */
const blocks = {
  containerStyle: {
    flexDirection: "row",
    alignItems: "center",
    gap: 8,
    minHeight: 30 * SCALE,
    marginVertical: 6,
    marginHorizontal: 16,
    paddingRight: 12,
    borderRadius: 15 * SCALE,
    backgroundColor: "$neutralLightestColor",
  },
  disc: {
    width: 30 * SCALE,
    height: 30 * SCALE,
    alignItems: "center",
    justifyContent: "center",
    borderRadius: 15 * SCALE,
    backgroundColor: "$darkColor",
  },
  content: {
    flex: 1,
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    columnGap: 4 * SCALE,
    paddingVertical: 4,
  },
} satisfies StyleBlocks
