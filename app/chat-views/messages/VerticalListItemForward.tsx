/*
 * Draws a small icon and an italic text above a message that was forwarded. The wording comes from
 * a table keyed by message type, and a type for which the table gives nothing gets the general
 * wording.
 */
import { memo } from "react"
import { View } from "react-native"
import { lookUp, type MessageType } from "@/foundation"
import { Icon, type StyleBlocks, Text, useStyles } from "@/ui"
import type { ShownBy } from "./chooseRow"
import { texts } from "./texts"

/** The note above a forwarded message. */
export const VerticalListItemForward = memo(({ type }: { type?: MessageType }) => {
  const [styles] = useStyles([blocks])
  return (
    <View style={styles.row} testID="message_forwarded">
      <Icon name="forward-filled" size={12} color="$neutralColor" />
      <Text style={styles.text}>{(lookUp(NOTES, type) ?? texts.forwarded)()}</Text>
    </View>
  )
})

/**
 * The values are functions that are called while rendering, so no wording is fixed when the module
 * loads. The record type demands an entry for each type that `chooseRow` sends to this row.
 */
const NOTES: Record<ShownBy<"userMessage">, () => string> = {
  VOICE: texts.forwardedVoice,
  ATTACHMENT: texts.forwardedMedia,
  TEXT: texts.forwarded,
  SHOP_PRODUCT: texts.forwarded,
  PRODUCT_CHANGED: texts.forwarded,
  PAYABLE_CONTENT: texts.forwarded,
  INVITATION: texts.forwarded,
  TOPIC_NOTIFICATION: texts.forwarded,
}

const blocks = {
  row: { flexDirection: "row", alignItems: "center", gap: 4 },
  text: { color: "$neutralColor", fontSize: "$tinyFontSize", fontStyle: "italic" },
} satisfies StyleBlocks
