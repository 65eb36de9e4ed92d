/*
 * Shows a heading that opens and closes the two estimated fees for a price. The amounts are
 * computed anew on each render, while only the open state is kept here, so the fees stay open and
 * up to date as the user types another price.
 */
import { useState } from "react"
import { View } from "react-native"
import { type Currency, currencyFormat, SCALE } from "@/foundation"
import { Collapse, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"
import { estimateFees } from "./appointmentValues"
import { texts } from "./texts"

/** The fees for an appointment with this price. */
export const FeeEstimate = ({ price, currency }: { price: number; currency: Currency }) => {
  const [styles] = useStyles([blocks])
  const [isOpen, setOpen] = useState(false)
  const { appFee, cardFee } = estimateFees(price)
  // A plain function rather than a component, because a component defined during rendering would
  // be mounted anew each time.
  const fee = (title: string, amount: number) => (
    <View style={styles.fee}>
      <Text style={styles.title}>{title}</Text>
      <Text style={styles.amount}>{currencyFormat(amount, currency)}</Text>
    </View>
  )
  return (
    <View>
      <TouchableOpacity
        aria-expanded={isOpen}
        onPress={() => setOpen(!isOpen)}
        style={styles.heading}
      >
        <Text style={styles.link}>{texts.approximateFee()}</Text>
        <View style={[styles.triangle, isOpen && styles.turned]} />
      </TouchableOpacity>
      <Collapse isOpen={isOpen}>
        <View style={styles.fees}>
          {fee(texts.ccFee(), cardFee)}
          {fee(texts.yulpFee(), appFee)}
        </View>
      </Collapse>
    </View>
  )
}

/**
 * The triangle has no content, only borders: 4 + 4 wide and 6 high. Only the bottom border has a
 * visible color, so it points up, and `turned` makes it point down while the fees are open.
 */
const blocks = {
  heading: {
    flexDirection: "row",
    alignItems: "center",
    alignSelf: "flex-start",
    gap: 6,
    minHeight: 40,
  },
  link: { color: "$primaryColor" },
  triangle: {
    borderRightWidth: 4,
    borderBottomWidth: 6,
    borderLeftWidth: 4,
    borderRightColor: "transparent",
    borderBottomColor: "$primaryColor",
    borderLeftColor: "transparent",
  },
  turned: { transform: [{ rotate: "180deg" }] },
  fees: { flexDirection: "row", flexWrap: "wrap", gap: 16, paddingBottom: 8 },
  fee: { flexGrow: 1, flexShrink: 1, flexBasis: 130 * SCALE, minWidth: 0 },
  title: { color: "$neutralColor", fontSize: "$smallFontSize" },
  amount: { color: "$darkColor", fontWeight: "bold" },
} satisfies StyleBlocks
