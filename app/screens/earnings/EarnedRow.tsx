/*
 * Shows a title with an amount that links to the payments behind it. The total has three cases:
 * undefined leaves only the title, 0 shows a grey amount that can't be pressed, and anything else
 * shows a coloured link. `page` becomes the last part of the address, so "shop" opens
 * `/creator/payments/shop`.
 */
import { View } from "react-native"
import { currencyFormat, MONETIZATION_DASHBOARD_URL, openOwnPage } from "@/foundation"
import { Icon, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"

/** An amount that opens the page of the dashboard with its payments. Hidden while it is unknown. */
export const EarnedRow = ({ title, total, page }: EarnedRowProps) => {
  const [styles] = useStyles([blocks])
  // Also true for an undefined total, which does no harm because the amount isn't rendered then.
  const hasEarned = total !== 0
  // The empty string is what hides the link. Testing `total` itself would hide an amount of 0 as
  // well.
  const amount = total === undefined ? "" : currencyFormat(total)
  return (
    <View style={styles.row}>
      <Text style={styles.title}>{title}</Text>
      {amount && (
        <TouchableOpacity
          role="link"
          accessibilityLabel={`${title} ${amount}`}
          disabled={!hasEarned}
          onPress={() => openOwnPage(`${MONETIZATION_DASHBOARD_URL}/creator/payments/${page}`)}
          style={styles.amount}
        >
          <Icon name="money-bag" size={16} color={hasEarned ? "$primaryColor" : "$neutralColor"} />
          <Text style={[styles.number, !hasEarned && styles.nothing]}>{amount}</Text>
        </TouchableOpacity>
      )}
    </View>
  )
}

type EarnedRowProps = { title: string; total?: number; page: string }

const blocks = {
  row: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    alignContent: "center",
    justifyContent: "space-between",
    minHeight: 40,
    columnGap: 12,
  },
  title: { flexShrink: 1, color: "$darkColor", fontSize: "$middleFontSize", fontWeight: "bold" },
  // Stays on the right if it doesn't fit beside the title.
  amount: {
    flexDirection: "row",
    alignItems: "center",
    gap: 4,
    minHeight: 40,
    marginLeft: "auto",
  },
  number: { color: "$primaryColor", fontSize: "$middleFontSize", fontWeight: "bold" },
  nothing: { color: "$neutralColor" },
} satisfies StyleBlocks
