/*
 * Works out the amounts from the entered values on each render, so that they follow the typing,
 * and unfolds the deductions when the link is pressed. Its only state is whether that list is
 * open.
 */
import { useState } from "react"
import { View } from "react-native"
import { currencyFormat } from "@/foundation"
import { AnimatedView, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"
import { estimateFees } from "./estimateFees"
import type { ProductValues } from "./productValues"
import { texts } from "./texts"

/** What a buyer pays for one unit and, on request, what is deducted from it. */
export const FeeEstimate = ({ values }: { values: ProductValues }) => {
  const [styles] = useStyles([blocks])
  const [isOpen, setOpen] = useState(false)
  // Unfinished input needs no check here. With "." as the price and no shipping price the total is
  // 0, and the card fee still shows its fixed 30 cents.
  const fees = estimateFees(values)
  // Amounts stay in whole cents up to this point, so 330 becomes 3.3 just before it is formatted.
  const format = (cents: number) => currencyFormat(cents / 100, values.currency)
  const row = (title: string, cents: number) => (
    <View style={styles.row}>
      <Text style={styles.label}>{title}</Text>
      <Text style={styles.amount}>{format(cents)}</Text>
    </View>
  )
  // The tax row depends on the checkbox and not on the amount, so a taxed product with a rate of 0
  // shows a row with zero.
  return (
    <>
      <View style={styles.row}>
        <View>
          <Text style={styles.label}>{texts.totalAmount()}</Text>
          <Text testID="total_amount" style={styles.total}>
            {format(fees.total)}
          </Text>
        </View>
        <TouchableOpacity
          aria-expanded={isOpen}
          onPress={() => setOpen(!isOpen)}
          style={styles.toggle}
        >
          <Text style={styles.link}>{texts.estimatedFeePerUnit()}</Text>
        </TouchableOpacity>
      </View>
      {isOpen && (
        <AnimatedView animation="slideInUpBig" duration={500} testID="fees" style={styles.fees}>
          <Text style={styles.title}>{texts.feePerUnit()}</Text>
          {row(texts.cardFee(), fees.card)}
          {row(texts.platformFee(), fees.platform)}
          {values.isTaxed && row(texts.tax(), fees.tax)}
        </AnimatedView>
      )}
    </>
  )
}

/**
 * Wrapping lets the second part of a row move below the first if they don't fit side by side.
 */
const blocks = {
  row: {
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    justifyContent: "space-between",
    columnGap: 16,
    rowGap: 4,
  },
  label: { flexShrink: 1, color: "$neutralColor", fontSize: "$smallUpFontSize" },
  amount: { color: "$darkColor" },
  total: { color: "$darkColor", fontSize: "$largeFontSize", fontWeight: "bold" },
  toggle: { flexShrink: 1 },
  link: { paddingVertical: 8, color: "$primaryColor" },
  fees: { gap: 8, paddingTop: 16, borderTopWidth: 1, borderTopColor: "$neutralLighterColor" },
  title: { color: "$darkColor", fontWeight: "bold", textTransform: "uppercase" },
} satisfies StyleBlocks
