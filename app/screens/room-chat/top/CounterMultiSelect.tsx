/*
 * Draws a bar with a cross and the number of selected messages, and reports a press through
 * `onHide`. It holds no state: the caller owns the selection and decides when the bar is mounted.
 */
import { common, SCALE } from "@/foundation"
import { Icon, type StyleBlocks, type StyleOverride, Text, TouchableOpacity, useStyles } from "@/ui"

/** Shows how many messages are selected. A press ends the selection. */
export const CounterMultiSelect = ({ length = 0, onHide, style }: CounterMultiSelectProps) => {
  // The caller's `style` joins the `container` block here, which lets `TopBar` lay the bar over
  // the strip without another wrapper.
  const [styles] = useStyles([blocks, { container: style }])
  return (
    <TouchableOpacity
      accessibilityLabel={`${common.cancel()}, ${length}`}
      onPress={onHide}
      testID="multi_select_counter"
      style={styles.container}
    >
      <Icon name="cross-bold" size={14} color="$primaryColor" />
      <Text style={styles.count}>{length}</Text>
    </TouchableOpacity>
  )
}

type CounterMultiSelectProps = { length?: number; onHide: () => void; style?: StyleOverride }

const blocks = {
  container: {
    flexDirection: "row",
    alignItems: "center",
    gap: 20,
    height: 45 * SCALE,
    paddingHorizontal: 20,
    backgroundColor: "#fff",
  },
  count: { color: "$primaryColor", fontSize: "$largeFontSize", fontWeight: "800" },
} satisfies StyleBlocks
