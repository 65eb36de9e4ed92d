/*
 * Renders a small row with a crossed-out eye and a fixed text, for use next to private data.
 */
import { View } from "react-native"
import { common } from "@/foundation"
import { Icon, type StyleBlocks, Text, useStyles } from "@/ui"

/** Tells the viewer that nobody else sees these data. */
export const PrivacyHint = () => {
  const [styles] = useStyles([blocks])
  return (
    <View style={styles.hint}>
      <Icon name="eye-crossed" size={16} color="$neutralColor" />
      <Text style={styles.text}>{common.onlyVisibleToYou()}</Text>
    </View>
  )
}

/**
 * Without `flexShrink`, a long translation would run out of the row instead of wrapping beside the
 * icon.
 */
const blocks = {
  hint: {
    flexDirection: "row",
    alignItems: "center",
    gap: 4,
    marginHorizontal: 8,
    verticalAlign: "middle",
  },
  text: { flexShrink: 1, color: "$neutralColor", fontSize: "$tinyFontSize" },
} satisfies StyleBlocks
