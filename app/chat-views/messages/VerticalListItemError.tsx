import { memo } from "react"
import { View } from "react-native"
import { common } from "@/foundation"
import { Button, Icon, type StyleBlocks, Text, useStyles } from "@/ui"

/** Shows that sending a message failed, with a button to retry. */
export const VerticalListItemError = memo(({ onPressResend }: { onPressResend?: () => void }) => {
  const [styles] = useStyles([blocks])
  return (
    <View role="alert" style={styles.row} testID="message_not_sent">
      <Icon name="error-filled" color="$neutralColor" />
      <Text numberOfLines={1} style={styles.text}>
        {common.notSent()}
      </Text>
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

const blocks = {
  // Long titles wrap.
  row: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", columnGap: 6 },
  text: { flexShrink: 1, color: "$neutralColor", fontSize: "$smallFontSize" },
  button: { paddingHorizontal: 4 },
  title: { fontSize: "$smallFontSize" },
} satisfies StyleBlocks
