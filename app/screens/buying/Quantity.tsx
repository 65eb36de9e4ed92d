/*
 * Shows the chosen quantity between a minus and a plus button, with the price of all items beside
 * them. It keeps no state: a press passes the new number to `onChange`, and the display changes
 * when the parent passes that number back as `quantity`. `buttonProps` gives both buttons their
 * disabled state and matching color.
 */
import { View } from "react-native"
import { currencyFormat, SCALE } from "@/foundation"
import { Icon, type StyleBlocks, Text, useStyles } from "@/ui"

/** Buttons to order more or less, and the price of all items. */
export const Quantity = ({ quantity, price, maxQuantity, currency, onChange }: QuantityProps) => {
  const [styles] = useStyles([blocks])
  // `??` keeps a limit of 0, which `||` would turn into no limit. The quantity isn't lowered to
  // the limit: with 2 chosen and 1 left, it turns to the error color, plus is disabled, and minus
  // still leads back to 1.
  const limit = maxQuantity ?? Number.POSITIVE_INFINITY
  return (
    <View style={styles.line}>
      <View style={styles.buttons}>
        <Icon
          name="minus"
          size={22}
          accessibilityLabel="−"
          {...buttonProps(quantity <= 1)}
          onPress={() => onChange(quantity - 1)}
        />
        <Text role="status" style={[styles.quantity, quantity > limit && styles.tooMany]}>
          {quantity}
        </Text>
        <Icon
          name="plus"
          size={28}
          accessibilityLabel="+"
          {...buttonProps(quantity >= limit)}
          onPress={() => onChange(quantity + 1)}
        />
      </View>
      <Text style={styles.price}>{currencyFormat(price * quantity, currency)}</Text>
    </View>
  )
}

const buttonProps = (disabled: boolean) => ({
  disabled,
  color: disabled ? "$neutralLighterColor" : "$primaryColor",
})

type QuantityProps = {
  quantity: number
  price: number
  /** How many are left. Absent if there is no limit. */
  maxQuantity?: number | null
  currency?: string
  onChange: (quantity: number) => void
}

const blocks = {
  line: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: 16 },
  buttons: { flexDirection: "row", alignItems: "center", gap: 12 },
  quantity: {
    minWidth: 24 * SCALE,
    color: "$darkColor",
    fontSize: "$largeFontSize",
    textAlign: "center",
  },
  tooMany: { color: "$errorColor" },
  price: { color: "$darkColor", fontSize: "$middleFontSize" },
} satisfies StyleBlocks
