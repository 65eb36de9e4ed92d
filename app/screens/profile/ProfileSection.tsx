/*
 * Frames its children as a labelled group, with a separator and a heading above them.
 */
import type { ReactNode } from "react"
import { View } from "react-native"
import { RenderedSeparator, type StyleBlocks, Text, useStyles } from "@/ui"

/** A part of the profile, below a line and a headline. */
export const ProfileSection = ({ title, hint, children }: ProfileSectionProps) => {
  const [styles] = useStyles([blocks])
  return (
    <View role="group" accessibilityLabel={title}>
      <RenderedSeparator containerStyle={blocks.separator} />
      <View style={styles.headline}>
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        {hint}
      </View>
      {children}
    </View>
  )
}

type ProfileSectionProps = {
  /**
   * Serves as the heading and as the group's accessible name. Capitals come only from the style,
   * so the name keeps its spelling.
   */
  title: string
  /** Shown after the title. */
  hint?: ReactNode
  children?: ReactNode
}

/**
 * `flexWrap` moves the hint below the title when both don't fit in one line.
 */
const blocks = {
  separator: { marginVertical: 10 },
  headline: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    gap: 8,
    paddingBottom: 10,
    paddingHorizontal: 16,
  },
  title: {
    color: "$neutralColor",
    fontSize: "$tinyFontSize",
    fontWeight: "bold",
    letterSpacing: 0.3,
    textTransform: "uppercase",
  },
} satisfies StyleBlocks
