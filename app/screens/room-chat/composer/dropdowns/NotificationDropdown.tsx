import type { ReactNode } from "react"
import { View } from "react-native"
import { type StyleBlocks, Text, useStyles } from "@/ui"

/** A notice above the text, for example that sending the message will create a topic. */
export const NotificationDropdown = ({
  isVisible = false,
  message,
}: {
  isVisible?: boolean
  message?: ReactNode
}) => {
  const [styles] = useStyles([blocks])
  if (!isVisible) return null
  return (
    <View aria-live="polite" style={styles.banner}>
      <Text style={styles.message}>{message}</Text>
    </View>
  )
}

const blocks = {
  banner: { paddingVertical: 10, paddingHorizontal: 12, backgroundColor: "$highlightColor" },
  message: { color: "$neutralColor", fontWeight: "600" },
} satisfies StyleBlocks
