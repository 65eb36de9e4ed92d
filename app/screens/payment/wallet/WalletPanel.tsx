/*
 * Lays out the screen part that both wallets share, a MethodPanel with a title and one centred
 * place for a button. The wallet components supply the name and the button, while the busy state
 * and the handlers come from the caller.
 */
import type { ReactNode } from "react"
import { View } from "react-native"
import { isYulp } from "@/foundation"
import { type StyleBlocks, useStyles } from "@/ui"
import { MethodPanel } from "../MethodPanel"
import type { GooglePayProps } from "../types"
import { texts } from "./texts"

/** Leads to the phone's wallet. `renderButton` gets the props of the wallet's own button. */
export const WalletPanel = ({
  isOpen,
  name,
  isBusy,
  onPressPaymentMethod,
  onBack,
  renderButton,
}: WalletPanelProps) => {
  const [styles] = useStyles([blocks])
  return (
    <MethodPanel
      isOpen={isOpen}
      title={isYulp ? texts.physicalConsultation() : name}
      onBack={onBack}
    >
      <View style={styles.place}>
        {renderButton({ disabled: isBusy, onPress: onPressPaymentMethod })}
      </View>
    </MethodPanel>
  )
}

/**
 * The name is the title unless isYulp is set, so a wallet's button has to identify the wallet by
 * itself.
 */
type WalletPanelProps = GooglePayProps & {
  /** The name of the wallet. */
  name: string
  /**
   * The result must use both props: without `disabled` the button would still look ready during a
   * payment.
   */
  renderButton: (props: { disabled: boolean; onPress: () => void }) => ReactNode
}

const blocks = {
  place: { paddingTop: 20, paddingBottom: 40, paddingHorizontal: 16 },
} satisfies StyleBlocks
