import { View, type ViewProps } from "react-native"
import { type StyleBlocks, useStyles } from "@/ui"

/** The amounts side by side. Those that don't fit continue in the next line. */
export const AmountRow = (props: ViewProps) => {
  const [styles] = useStyles([blocks])
  return <View {...props} style={styles.row} />
}

const blocks = {
  row: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    gap: 8,
    paddingVertical: 10,
    paddingHorizontal: 16,
  },
} satisfies StyleBlocks
