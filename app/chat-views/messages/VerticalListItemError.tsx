import { memo } from "react"
import { View } from "react-native"
import { common } from "@/foundation"
import { Button, Icon, type StyleBlocks, Text, useStyles } from "@/ui"
import { describeFailure } from "./describeFailure"

/** Shows that a message was not sent, with the reason and a button to send it again. */
export const VerticalListItemError = memo(({ failure, onPressResend }: ErrorProps) => {
  const [styles] = useStyles([blocks])
  return (
    <View role="alert" style={styles.row} testID="message_not_sent">
      <View style={styles.note}>
        <Icon name="error-filled" color="$neutralColor" />
        <Text style={styles.text}>
          {failure ? `${common.notSent()}: ${describeFailure(failure)}` : common.notSent()}
        </Text>
      </View>
      <Button
        buttonStyle={blocks.button}
        color="primary"
        onPress={onPressResend}
        title={common.resend()}
        titleStyle={blocks.title}
        type="clear"
      />
    </View>
  )
})

type ErrorProps = {
  /** See `failure` of `Message`. */
  failure?: string | null
  onPressResend?: () => void
}

const blocks = {
  // Below a long reason, the button gets a line of its own.
  row: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", columnGap: 6 },
  note: { flexShrink: 1, flexDirection: "row", alignItems: "center", gap: 6 },
  text: { flexShrink: 1, color: "$neutralColor", fontSize: "$smallFontSize" },
  button: { paddingHorizontal: 4 },
  title: { fontSize: "$smallFontSize" },
} satisfies StyleBlocks
