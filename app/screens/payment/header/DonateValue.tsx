/*
 * Draws one chip of the amount row, as a plain view or as a button. Both forms share the same
 * content and look, which are built first, so they differ only in whether they react to a press.
 */
import { View } from "react-native"
import { currencyFormat, SCALE } from "@/foundation"
import { Icon, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"

/** An amount, or the word for another one. Without `onSelect` it can't be pressed. */
export const DonateValue = ({
  value,
  currency,
  isActive = false,
  disabledDonate = false,
  role = "button",
  onSelect,
}: DonateValueProps) => {
  const [styles] = useStyles([blocks])
  const content = (
    <>
      {isActive && (
        <View style={styles.check}>
          <Icon name="check-bold" size={12} color="#fff" />
        </View>
      )}
      <Text style={styles.text}>{currency ? currencyFormat(value, currency) : value}</Text>
    </>
  )
  const look = [styles.chip, isActive && styles.active, disabledDonate && styles.disabled]
  if (!onSelect) return <View style={look}>{content}</View>
  // Only a radio reports `aria-checked`, because a plain button has no checked state.
  return (
    <TouchableOpacity
      role={role}
      aria-checked={role === "radio" ? isActive : undefined}
      disabled={disabledDonate}
      onPress={onSelect}
      style={look}
    >
      {content}
    </TouchableOpacity>
  )
}

type DonateValueProps = {
  /**
   * Shown unchanged if there is no `currency`, as for the word that changes the amount.
   */
  value: string
  /** Formats `value` as an amount. */
  currency?: string
  /**
   * Adds the check mark and the highlighted colours.
   */
  isActive?: boolean
  /**
   * Dims the chip, and blocks presses if there is an `onSelect`.
   */
  disabledDonate?: boolean
  role?: "button" | "radio"
  onSelect?: () => void
}

const blocks = {
  chip: {
    flexDirection: "row",
    alignItems: "center",
    gap: 6,
    minHeight: 40,
    paddingVertical: 6,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderColor: "$neutralLighterColor",
    borderRadius: 20 * SCALE,
    backgroundColor: "#fff",
  },
  active: { borderColor: "$primaryColor", backgroundColor: "rgb(242, 249, 255)" },
  disabled: { opacity: 0.75 },
  check: { padding: 3, borderRadius: 9 * SCALE, backgroundColor: "$primaryColor" },
  text: { color: "$secondaryColor", fontSize: "$middleFontSize" },
} satisfies StyleBlocks
