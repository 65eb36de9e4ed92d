import { common } from "@/foundation"
import { Icon } from "../icons"
import { type StyleBlocks, useStyles } from "../theme"
import { FadeInView } from "./FadeInView"
import { Text } from "./Text"

/** Shown when a search has no results. */
export const NoResults = () => {
  const [styles] = useStyles([blocks])
  return (
    <FadeInView role="status" style={styles.row}>
      <Icon name="loupe-bold" size={16} color="$neutralColor" />
      <Text style={styles.text}>{common.noSearchResults()}</Text>
    </FadeInView>
  )
}

const blocks = {
  row: { flexDirection: "row", alignItems: "center", gap: 8, padding: 16 },
  text: { flexShrink: 1, color: "$neutralColor", fontWeight: "600" },
} satisfies StyleBlocks
