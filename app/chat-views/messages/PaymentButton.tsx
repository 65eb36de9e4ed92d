/*
 * Shows the title until something has been paid, then the amount in its place, with the number of
 * payments beside it. Both come from the optional statistic, and the screen reader label joins
 * whatever is present.
 */
import { memo } from "react"
import { currencyFormat, formatNumber } from "@/foundation"
import { Icon, type StyleBlocks, Text, useStyles } from "@/ui"
import { Pill, pillText } from "./Pill"

/** A button to pay for a message. It also shows the payments so far. */
export const PaymentButton = memo(
  ({ title, paymentStatistic, isDonated, disabled, onPress }: PaymentButtonProps) => {
    const [styles] = useStyles([blocks])
    const { paymentAmount = 0, paymentCount = 0 } = paymentStatistic ?? {}
    // Both values are false at zero, not 0, so they drop out of the label and React renders
    // nothing for them. With an amount of 0 and a count of 3, the label is the title and "3".
    const amount = paymentAmount > 0 && describeAmount(paymentAmount)
    const count = paymentCount > 0 && formatNumber(paymentCount)
    return (
      <Pill
        accessibilityLabel={[title, amount, count].filter(Boolean).join(", ")}
        activeOpacity={disabled ? 0.4 : 0.2}
        disabled={disabled}
        icon="money-bag"
        isMarked={isDonated}
        onPress={onPress}
        testID="payment_button"
      >
        <Text style={[styles.text, disabled && !paymentAmount && styles.disabledTitle]}>
          {amount || title}
        </Text>
        {count && (
          <>
            <Icon name="person" size={24} color="$neutralColor" containerStyle={blocks.person} />
            <Text style={styles.text}>{count}</Text>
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

/**
 * 999 is formatted as currency, 1000 and above as a plain number.
 */
const describeAmount = (amount: number) =>
  amount < 1000 ? currencyFormat(amount) : formatNumber(amount)

const blocks = {
  text: pillText,
  disabledTitle: { color: "$neutralColor" },
  person: { justifyContent: "center" },
} satisfies StyleBlocks
