/*
 * Draws the bar above the grid of media. It holds no state: the count comes from the parent, and
 * both presses go back to it through callbacks. The number and the cross that clears the selection
 * only appear while something is selected.
 */
import { View } from "react-native"
import { common } from "@/foundation"
import {
  fontSizeInBar,
  Header,
  Icon,
  type StyleBlocks,
  Text,
  TouchableOpacity,
  useStyles,
} from "@/ui"

/** Shows how many items are selected, and opens the photo library of the device. */
export const AttachmentsPickHeader = ({ count, onOpenLibrary, onClear }: Props) => {
  const [styles] = useStyles([blocks])
  // `count > 0` gives `false` for an empty selection, which renders nothing, whereas a plain
  // `count` would pass on the number 0.
  return (
    <Header
      backType="ARROW"
      centerContainerStyle={blocks.center}
      centerComponent={
        <TouchableOpacity testID="media_select" onPress={onOpenLibrary} style={styles.row}>
          <Text numberOfLines={1} style={styles.title}>
            {common.allMedia()}
          </Text>
          <Icon name="arrow-down-bold" size={12} />
        </TouchableOpacity>
      }
      rightComponent={
        count > 0 && (
          <View style={styles.row}>
            <Text style={styles.title}>{count}</Text>
            <Icon
              name="cross-bold"
              size={15}
              accessibilityLabel={common.cancel()}
              onPress={onClear}
            />
          </View>
        )
      }
    />
  )
}

type Props = {
  /** The number of selected items. */
  count: number
  onOpenLibrary: () => void
  /**
   * Must bring `count` back to 0, since the header doesn't reset anything itself.
   */
  onClear: () => void
}

/**
 * The title can shrink and is limited to one line, so a long translation is cut off and the arrow
 * beside it keeps its place.
 */
const blocks = {
  center: { alignItems: "center" },
  row: { flexDirection: "row", alignItems: "center", gap: 10, minHeight: 40, maxWidth: "100%" },
  title: { flexShrink: 1, fontSize: fontSizeInBar(18), fontWeight: "bold" },
} satisfies StyleBlocks
