/*
 * Centers its children as large text in a container that takes up the free space of its parent, so
 * the parent needs a height for the text to sit in the middle.
 */
import type { PropsWithChildren } from "react"
import { View } from "react-native"
import { Text } from "../components/Text"
import { type StyleBlocks, useStyles } from "../theme"

/** A large text in the middle of an empty view. */
export const EmptyMessage = ({ children }: PropsWithChildren) => {
  const [styles] = useStyles([blocks])
  return (
    <View style={styles.container}>
      <Text style={styles.text}>{children}</Text>
    </View>
  )
}

const blocks = {
  container: { flex: 1, alignItems: "center", justifyContent: "center", padding: 16 },
  text: { fontSize: "$extraLargeFontSize", textAlign: "center" },
} satisfies StyleBlocks
