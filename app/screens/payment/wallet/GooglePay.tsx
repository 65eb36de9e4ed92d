/*
 * Fills WalletPanel with a hand-built Google Pay button, which takes its disabled state and press
 * handler from the panel.
 */
import { Icon, type StyleBlocks, TouchableOpacity, useStyles } from "@/ui"
import type { GooglePayProps } from "../types"
import { WalletPanel } from "./WalletPanel"

/**
 * The button contains just an icon, so the accessibility label gives it the name that screen
 * readers announce and that the browser test searches for.
 */
export const GooglePay = (props: GooglePayProps) => {
  const [styles] = useStyles([blocks])
  return (
    <WalletPanel
      {...props}
      name="Google Pay"
      renderButton={({ disabled, onPress }) => (
        <TouchableOpacity
          accessibilityLabel="Google Pay"
          disabled={disabled}
          isGuarded
          onPress={onPress}
          style={[styles.button, disabled && styles.disabled]}
        >
          <Icon name="google-pay" size={64} color="#fff" />
        </TouchableOpacity>
      )}
    />
  )
}

/**
 * The height matches the 60 that ApplePay passes to its button.
 */
const blocks = {
  button: {
    height: 60,
    alignItems: "center",
    justifyContent: "center",
    borderRadius: 4,
    backgroundColor: "#000",
  },
  disabled: { opacity: 0.5 },
} satisfies StyleBlocks
