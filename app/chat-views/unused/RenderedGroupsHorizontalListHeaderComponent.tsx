/*
 * Draws a count above the word "Groups" in a cell that takes its look from the theme's Avatar
 * styles.
 */
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { type StyleBlocks, Text, useKitTheme, useStyles } from "@/ui"

/** The number of groups. Shown before their pictures, in the same style. */
export const RenderedGroupsHorizontalListHeaderComponent = ({ counter }: { counter: number }) => {
  const { containerStyle, overlayContainerStyle, titleStyle } = useKitTheme().Avatar
  // Both blocks use the keys cell, counter and label, so the theme's avatar styles and the local
  // sizes meet in one style per element. The title style serves both texts.
  const [styles] = useStyles([
    blocks,
    { cell: [containerStyle, overlayContainerStyle], counter: titleStyle, label: titleStyle },
  ])
  return (
    <View style={styles.cell}>
      <Text style={styles.counter}>{counter}</Text>
      <Text style={styles.label}>{"Groups"}</Text>
    </View>
  )
}

const blocks = {
  cell: { alignItems: "center", justifyContent: "center", width: 60 * SCALE, height: 60 * SCALE },
  counter: { fontSize: "$largeFontSize", fontWeight: "800" },
  label: { fontSize: "$epicTinyFontSize", letterSpacing: 0.2, textTransform: "uppercase" },
} satisfies StyleBlocks
