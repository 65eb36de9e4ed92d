import { View } from "react-native"
import { common, PaymentRule } from "@/foundation"
import { Radio, type StyleBlocks, Text, useStyles } from "@/ui"

/** The choice between a free and a paid post. */
export const Selection = ({ type, isDisabled = false, onChange }: SelectionProps) => {
  const [styles] = useStyles([blocks])
  const option = (rule: "FREE" | "PAID", title: string) => (
    <Radio
      size={22}
      isChecked={type === rule}
      isDisabled={isDisabled}
      onChange={() => type !== rule && onChange(rule)}
      containerStyle={blocks.option}
    >
      <Text style={styles.title}>{title}</Text>
    </Radio>
  )
  return (
    <View role="radiogroup" accessibilityLabel={common.thisPostIs()}>
      {option(PaymentRule.FREE, common.free())}
      {option(PaymentRule.PAID, common.paid())}
    </View>
  )
}

export type SelectionProps = {
  /** The current rule. Posts for subscribers are neither free nor paid for separately. */
  type: PaymentRule
  isDisabled?: boolean
  onChange: (rule: "FREE" | "PAID") => void
}

const blocks = {
  option: { gap: 12, minHeight: 44, marginVertical: 0 },
  title: { color: "$darkColor", fontSize: "$middleFontSize" },
} satisfies StyleBlocks
