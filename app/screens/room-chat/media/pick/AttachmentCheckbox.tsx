/*
 * Draws the round mark on a picture in the grid, with its number if it is selected.
 */
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { type StyleBlocks, Text, useStyles } from "@/ui"

/** Shows the position of an item in the selection, starting with 1. With 0, the circle is empty. */
export const AttachmentCheckbox = ({ index }: { index: number }) => {
  // The comparison with 0 matters: `index && ...` would return the number 0 itself, and React
  // Native can't render a bare number outside a `Text`.
  const [styles] = useStyles([blocks])
  return (
    <View style={[styles.circle, index > 0 && styles.chosen]}>
      {index > 0 && <Text style={styles.number}>{index}</Text>}
    </View>
  )
}

/**
 * The radius below is half of this, which makes the square a circle: with a scale of 1, 24 wide
 * and a radius of 12.
 */
const SIZE = 24 * SCALE

const blocks = {
  circle: {
    alignItems: "center",
    justifyContent: "center",
    width: SIZE,
    height: SIZE,
    borderWidth: 2,
    borderColor: "#fff",
    borderRadius: SIZE / 2,
    backgroundColor: "rgba(0, 0, 0, 0.3)",
  },
  chosen: { borderWidth: 0, backgroundColor: "$primaryColor" },
  number: { color: "#fff", fontSize: "$smallFontSize", fontWeight: "600" },
} satisfies StyleBlocks
