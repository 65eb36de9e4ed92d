import { common, EventTypes, hapticTrigger, PaymentType, SCALE } from "@/foundation"
import { Analytics } from "@/platform/analytics"
import { Icon, type StyleBlocks, TouchableOpacity, useStyles } from "@/ui"
import type { TopBarProps } from "./types"

/** Opens the payment sheet for a donation to the room. */
export const TipsButton = ({ openPaymentDonate, isFloating }: TipsButtonProps) => {
  const [styles] = useStyles([blocks])
  return (
    <TouchableOpacity
      testID="tips-floating-button"
      accessibilityLabel={common.donations()}
      onPress={() => {
        Analytics.logEvent(EventTypes.FLOATING_BUTTON_PRESSED)
        openPaymentDonate({ type: PaymentType.Donate })
        hapticTrigger()
      }}
      style={[styles.button, isFloating && styles.floating]}
    >
      <Icon testID="tips-floating-icon" name="money-bag" size={24} color="#fff" />
    </TouchableOpacity>
  )
}

type TipsButtonProps = Pick<TopBarProps, "openPaymentDonate"> & {
  /** Places the button at the edge of the messages. */
  isFloating?: boolean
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
  // Below the search field and the number of results.
  floating: { position: "absolute", top: 180, right: 0, height: 50 * SCALE },
} satisfies StyleBlocks
