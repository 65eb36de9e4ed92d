import { common, EventTypes, hapticTrigger, PaymentType, SCALE } from "@/foundation"
import { Analytics } from "@/platform/analytics"
import { Icon, type StyleBlocks, TouchableOpacity, useStyles } from "@/ui"
import type { PaymentRequest } from "./actions/usePayment"

/** Floats over the messages, at their edge. Opens the payment sheet for a donation to the room. */
export const TipsButton = ({ openPayment }: { openPayment: (request: PaymentRequest) => void }) => {
  const [styles] = useStyles([blocks])
  return (
    <TouchableOpacity
      testID="tips-floating-button"
      accessibilityLabel={common.tips()}
      onPress={() => {
        Analytics.logEvent(EventTypes.FLOATING_BUTTON_PRESSED)
        openPayment({ type: PaymentType.Donate })
        hapticTrigger()
      }}
      style={styles.button}
    >
      <Icon testID="tips-floating-icon" name="money-bag" size={24} color="#fff" />
    </TouchableOpacity>
  )
}

const blocks = {
  button: {
    position: "absolute",
    top: 80,
    right: 0,
    alignItems: "center",
    justifyContent: "center",
    width: 44 * SCALE,
    height: 50 * SCALE,
    borderTopLeftRadius: 12,
    borderBottomLeftRadius: 12,
    backgroundColor: "$primaryColor",
  },
} satisfies StyleBlocks
