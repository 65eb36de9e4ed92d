/*
 * Shows the balance and the lifetime earnings in one card. The middle of the card has three states
 * in a fixed order: the loader wins over the obstacle, and the obstacle over the amounts, so a
 * retry after a failure shows the loader first. `TotalEarnings` doesn't read the amounts itself
 * but hands them on to `Amounts`, which formats them.
 */
import type { ReactNode } from "react"
import { View } from "react-native"
import { currencyFormat, isPelno, SCALE } from "@/foundation"
import { Icon, InfoMark, Loader, type StyleBlocks, Text, TranslatedText, useStyles } from "@/ui"
import { texts } from "./texts"

/** The card with the money that can be paid out, and with everything earned so far. */
export const TotalEarnings = ({ loading, obstacle, ...amounts }: TotalEarningsProps) => {
  const [styles] = useStyles([blocks])
  return (
    <View style={styles.card}>
      <View style={styles.titleRow}>
        <Text style={styles.title}>{texts.currentBalance()}</Text>
        <InfoMark isBelow text={texts.balanceHint()} />
      </View>
      <View style={styles.amounts}>
        {loading ? <Loader size="small" /> : (obstacle ?? <Amounts {...amounts} />)}
      </View>
    </View>
  )
}

/**
 * Missing amounts count as 0, so a new user sees zeros and not a gap. A caller that doesn't know
 * the amounts because of a failure must pass `obstacle`, or the card would claim a balance of 0.
 */
const Amounts = ({ totalEarned = 0, availableAmount = 0 }: AmountsProps) => {
  const [styles] = useStyles([blocks])
  return (
    <>
      <View style={styles.amountRow}>
        <Icon name="money-bag" size={30} noScale color="$primaryColor" />
        <Text testID="balance" style={[styles.balance, availableAmount === 0 && styles.nothing]}>
          {currencyFormat(availableAmount)}
        </Text>
      </View>
      <View style={styles.amountRow}>
        <Icon name="money-bag" size={14} color="$neutralColor" />
        <Text testID="lifetime_earnings" style={styles.total}>
          <TranslatedText
            id="earnings.balance.total"
            values={{ 0: currencyFormat(totalEarned) }}
            components={{ 0: <Text style={styles.totalAmount} /> }}
          />
        </Text>
      </View>
    </>
  )
}

type AmountsProps = { totalEarned?: number; availableAmount?: number }

/**
 * The two amounts are collected by the rest parameter of `TotalEarnings`, so a field added to
 * `AmountsProps` reaches `Amounts` without further changes.
 */
type TotalEarningsProps = AmountsProps & {
  loading: boolean
  /** Shown instead of the amounts: why they are unknown. */
  obstacle?: ReactNode
}

/**
 * The balance has the size 32 until `SCALE` passes about 1.19, and shrinks from there: at 2 it is
 * 19. Multiplied by `SCALE`, that never exceeds 38.
 */
const blocks = {
  card: {
    gap: 4,
    paddingVertical: 12,
    paddingHorizontal: 16,
    borderRadius: 12,
    backgroundColor: "$neutralLightestColor",
  },
  titleRow: { flexDirection: "row", alignItems: "center", justifyContent: "center", gap: 8 },
  title: { flexShrink: 1, color: "$neutralColor", fontSize: "$middleFontSize" },
  // Keeps its height while the amounts are replaced by the loader.
  amounts: { justifyContent: "center", gap: 4, minHeight: 64 * SCALE },
  amountRow: { flexDirection: "row", alignItems: "center", justifyContent: "center", gap: 6 },
  balance: {
    flexShrink: 1,
    color: isPelno ? "$primaryColor" : "$darkColor",
    // Hardly grows with the text size, so that long amounts fit on one line.
    fontSize: Math.min(32, 38 / SCALE),
    fontWeight: "900",
  },
  nothing: { color: "$neutralColor" },
  total: { flexShrink: 1, color: "$neutralColor", fontSize: "$middleFontSize" },
  totalAmount: { color: "$darkColor", fontWeight: "bold" },
} satisfies StyleBlocks
