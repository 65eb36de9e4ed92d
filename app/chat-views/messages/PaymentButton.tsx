import { memo } from "react"
import { currencyFormat, formatNumber } from "@/foundation"
import { Icon, type StyleBlocks, Text, useStyles } from "@/ui"
import { Pill, pillText } from "./Pill"

/** A button to pay for a message. It also shows the payments so far. */
export const PaymentButton = memo(
  ({ title, paymentStatistic, isDonated, disabled, onPress }: PaymentButtonProps) => {
    const [styles] = useStyles([blocks])
    const { paymentAmount = 0, paymentCount = 0 } = paymentStatistic ?? {}
    return (
      <Pill
        accessibilityLabel={title}
        activeOpacity={disabled ? 0.4 : 0.2}
        disabled={disabled}
        icon="money-bag"
        isMarked={isDonated}
        onPress={onPress}
        testID="payment_button"
      >
        <Text style={[styles.text, disabled && !paymentAmount && styles.disabledTitle]}>
          {paymentAmount ? describeAmount(paymentAmount) : title}
        </Text>
        {paymentCount > 0 && (
          <>
            <Icon name="person" size={24} color="$neutralColor" containerStyle={blocks.person} />
            <Text style={styles.text}>{formatNumber(paymentCount)}</Text>
          </>
        )}
      </Pill>
    )
  },
)

export type PaymentButtonProps = {
  title: string
  paymentStatistic?: { paymentCount: number; paymentAmount: number }
  /** Whether the viewer has paid. */
  isDonated?: boolean
  disabled?: boolean
  onPress?: () => void
}

const describeAmount = (amount: number) =>
  amount < 1000 ? currencyFormat(amount) : formatNumber(amount)

const blocks = {
  text: pillText,
  disabledTitle: { color: "$neutralColor" },
  person: { justifyContent: "center" },
} satisfies StyleBlocks
