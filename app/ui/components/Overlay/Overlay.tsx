import type { PropsWithChildren } from "react"
import { View } from "react-native"
import { Layer } from "@/platform/dialogs"
import { useCoveredHeight } from "@/platform/keyboard"
import { type StyleBlocks, useStyles } from "../../theme"

/** Dims the screen below a card. A press beside the card, Escape and back ask to close it. */
export const Overlay = ({
  isVisible = false,
  centered = false,
  onClose,
  accessibilityLabel,
  testID,
  children,
}: OverlayProps) => {
  const [styles] = useStyles([blocks])
  const covered = useCoveredHeight()
  return (
    <Layer
      isOpen={isVisible}
      onDismiss={onClose}
      aria-label={accessibilityLabel}
      data-testid={testID}
      style={{ backgroundColor: "rgba(0,0,0,0.5)", paddingBottom: covered }}
    >
      <View pointerEvents="box-none" style={centered ? styles.centered : styles.filling}>
        {children}
      </View>
    </Layer>
  )
}

export type OverlayProps = PropsWithChildren<{
  isVisible?: boolean
  centered?: boolean
  onClose?: () => void
  /** What the card is about. */
  accessibilityLabel?: string
  testID?: string
}>

const blocks = {
  filling: { flex: 1 },
  // Without being cut off at the top where the card is higher than the screen.
  centered: { margin: "auto", maxWidth: "100%", padding: 16 },
} satisfies StyleBlocks
