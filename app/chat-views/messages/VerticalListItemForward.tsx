import { memo } from "react"
import { View } from "react-native"
import { common, type MessageType } from "@/foundation"
import { Icon, type StyleBlocks, Text, useStyles } from "@/ui"
import { nameMedia } from "../preview"

/** The note above a forwarded message. */
export const VerticalListItemForward = memo(({ type }: { type?: MessageType }) => {
  const [styles] = useStyles([blocks])
  const kind = nameMedia(type) ?? common.message()
  return (
    <View style={styles.row} testID="message_forwarded">
      <Icon name="forward-filled" size={12} color="$neutralColor" />
      <Text style={styles.text}>{`${common.forwarded()} ${kind.toLowerCase()}`}</Text>
    </View>
  )
})

const blocks = {
  row: { flexDirection: "row", alignItems: "center", gap: 4 },
  text: { color: "$neutralColor", fontSize: "$tinyFontSize", fontStyle: "italic" },
} satisfies StyleBlocks
