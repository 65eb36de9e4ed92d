/*
 * Renders the row below the home header that sums up the category selection. The selection is read
 * from the route parameters, so the chip keeps no state and leaves changes to its two callbacks.
 * Without a selection, it shows a general text with an arrow; with one, the arrow gives way to a
 * cross that clears it.
 */
import { View } from "react-native"
import { common, isYulp, SCALE } from "@/foundation"
import { useRouteParameters } from "@/platform/navigation"
import { Icon, RenderedSeparator, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"
import { describeCategories } from "./describeCategories"
import { texts } from "./texts"

/** Shows the selected categories of the discovery tab. Pressing it opens their selection. */
export const CategoryChip = ({ goToCategories, clearSelection }: CategoryChipProps) => {
  const [styles] = useStyles([blocks])
  // `undefined` stands for both no category and all of them, so the text, its color and the icon
  // all depend on this one value.
  const chosen = describeCategories(useRouteParameters("General").selectedCategories)
  return (
    <>
      <View style={styles.chip}>
        <TouchableOpacity onPress={goToCategories} style={styles.selection}>
          <Text numberOfLines={1} style={[styles.text, chosen !== undefined && styles.chosen]}>
            {chosen ?? texts.allCategories()}
          </Text>
          {chosen === undefined && <Icon name="arrow-forward" size={14} color="$neutralColor" />}
        </TouchableOpacity>
        {chosen !== undefined && (
          <Icon
            name="cross-bold"
            size={14}
            color="$neutralColor"
            accessibilityLabel={common.cancel()}
            onPress={clearSelection}
          />
        )}
      </View>
      <RenderedSeparator />
    </>
  )
}

export type CategoryChipProps = { goToCategories: () => void; clearSelection: () => void }

/**
 * The radius of 18 is half the height of 36, and both are scaled, so the ends stay round.
 * `minWidth: 0` lets a long text shrink instead of pushing the cross out.
 */
const blocks = {
  chip: {
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    height: 36 * SCALE,
    // In the other editions, the bar above is white like the space around the chip.
    marginTop: isYulp ? 12 : 0,
    marginHorizontal: 16,
    marginBottom: 12,
    paddingHorizontal: 16,
    borderRadius: 18 * SCALE,
    backgroundColor: "$neutralLightestColor",
  },
  selection: {
    flex: 1,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    minWidth: 0,
    height: "100%",
  },
  text: { flexShrink: 1, color: "$neutralColor", fontSize: "$smallUpFontSize" },
  chosen: { color: "$secondaryColor" },
} satisfies StyleBlocks
