/*
 * Renders a rounded label that is either a pressable checkbox or a plain view. Both forms share
 * the same style and text, so they look alike, and the parent decides what is selected.
 */
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { type StyleBlocks, useStyles } from "../theme"
import { Text } from "./Text"
import { TouchableOpacity } from "./Touchable"

/** One of several short texts in a row. With `onPress`, it can be selected. */
export const Chip = ({ title, isSelected = false, onPress }: ChipProps) => {
  const [styles] = useStyles([blocks])
  const look = [styles.chip, isSelected && styles.selected]
  const text = <Text style={[styles.text, isSelected && styles.selectedText]}>{title}</Text>
  // Without a handler there is no checkbox role, so screen readers aren't offered a control that
  // does nothing. `isSelected` still changes the colours.
  return onPress ? (
    <TouchableOpacity role="checkbox" aria-checked={isSelected} onPress={onPress} style={look}>
      {text}
    </TouchableOpacity>
  ) : (
    <View style={look}>{text}</View>
  )
}

type ChipProps = { title: string; isSelected?: boolean; onPress?: () => void }

/**
 * A minimum height, not a fixed one, lets a long title wrap and the chip grow.
 */
const blocks = {
  chip: {
    justifyContent: "center",
    maxWidth: "100%",
    minHeight: 36,
    paddingVertical: 6,
    paddingHorizontal: 14,
    borderRadius: 18 * SCALE,
    backgroundColor: "$neutralLightestColor",
  },
  selected: { backgroundColor: "$darkColor2" },
  text: { color: "$secondaryColor", fontSize: "$smallUpFontSize" },
  selectedText: { color: "#fff" },
} satisfies StyleBlocks
