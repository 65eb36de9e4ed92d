/*
 * Shows the number of messages found, or a text of its own if that is zero, in a bar whose role
 * "status" lets screen readers announce a changed result without moving the focus to it.
 */
import { View } from "react-native"
import { SCALE } from "@/foundation"
import { type StyleBlocks, Text, useStyles } from "@/ui"
import { texts } from "./texts"

/** Shows how many messages a search has found. */
export const SearchResultsBar = ({ count }: { count: number }) => {
  const [styles] = useStyles([blocks])
  return (
    <View role="status" style={styles.bar}>
      <Text style={styles.text}>
        {count ? texts.searchResults({ count }) : texts.noSearchResults()}
      </Text>
    </View>
  )
}

const blocks = {
  bar: {
    height: 30 * SCALE,
    alignItems: "center",
    justifyContent: "center",
    backgroundColor: "$neutralLightestColor",
  },
  text: { color: "$neutralColor", fontSize: 13, textTransform: "uppercase" },
} satisfies StyleBlocks
