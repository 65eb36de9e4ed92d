import { memo } from "react"
import { View } from "react-native"
import { common, MessageType } from "@/foundation"
import { Icon, type StyleBlocks, Text, useStyles } from "@/ui"

/** The note above a forwarded message. */
export const VerticalListItemForward = memo(({ type }: { type?: MessageType }) => {
  const [styles] = useStyles([blocks])
  return (
    <View style={styles.row} testID="message_forwarded">
      <Icon name="forward-filled" size={12} color="$neutralColor" />
      <Text style={styles.text}>{`${common.forwarded()} ${kindOf(type).toLowerCase()}`}</Text>
    </View>
  )
})

const kindOf = (type?: MessageType): string => {
  if (type === MessageType.VOICE) return common.voiceMessage()
  return type === MessageType.ATTACHMENT ? common.mediaMessage() : common.message()
}

const blocks = {
  row: { flexDirection: "row", alignItems: "center", gap: 4 },
  text: { color: "$neutralColor", fontSize: "$tinyFontSize", fontStyle: "italic" },
} satisfies StyleBlocks
