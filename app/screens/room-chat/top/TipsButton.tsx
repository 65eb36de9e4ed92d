import { common, EventTypes, hapticTrigger, PaymentType, SCALE } from "@/foundation"
import { Analytics } from "@/platform/analytics"
import { Icon, type StyleBlocks, TouchableOpacity, useStyles } from "@/ui"
import type { TopBarProps } from "./types"

/** Opens the payment sheet for a donation to the room. Stands beside the topics. */
export const TipsButton = ({ openPaymentDonate }: Pick<TopBarProps, "openPaymentDonate">) => {
  const [styles] = useStyles([blocks])
  return (
    <TouchableOpacity
      testID="tips-floating-button"
      accessibilityLabel={common.tips()}
      onPress={() => {
        Analytics.logEvent(EventTypes.FLOATING_BUTTON_PRESSED)
        openPaymentDonate({ type: PaymentType.Donate })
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
    alignItems: "center",
    justifyContent: "center",
    width: 44 * SCALE,
    borderTopLeftRadius: 12,
    borderBottomLeftRadius: 12,
    backgroundColor: "$primaryColor",
  },
} satisfies StyleBlocks
